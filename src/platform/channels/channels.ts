// The far halves of all channels: importing this puts them in place.
import './account';
import './analytics';
import './apple_login';
import './beauty';
import './device_ids';
import './face';
import './hud';
import './location';
import './log';
import './network';
import './network_diagnose';
import './notices';
import './quiet';
import './screen_guard';
import './spine';
import './video_gift';
import './web_launcher';
