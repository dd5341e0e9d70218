#import <AVFoundation/AVFoundation.h>
#import <UIKit/UIKit.h>
#import <WebRTC/RTCAudioDevice.h>
#import <react-native-webrtc/WebRTCModuleOptions.h>

/** The format of rooms' sound: 16-bit integers, one channel. The system converts it for each device. */
static const AudioStreamBasicDescription FORMAT = {
    .mSampleRate = 48000,
    .mFormatID = kAudioFormatLinearPCM,
    .mFormatFlags = kAudioFormatFlagIsSignedInteger | kAudioFormatFlagIsPacked,
    .mBytesPerPacket = 2,
    .mFramesPerPacket = 1,
    .mBytesPerFrame = 2,
    .mChannelsPerFrame = 1,
    .mBitsPerChannel = 16,
};
/** The length of one buffer in seconds. */
static const NSTimeInterval PIECE = 0.02;
/** The bus numbers of an audio unit. */
enum { LOUDSPEAKER, MICROPHONE };

/**
 * Plays and records the sound of rooms. WebRTC's own device opens the microphone for listeners, too: they would be asked
 * for the permission, and Bluetooth headphones would switch to telephone quality. sound_session.ts sets up the session.
 */
@interface RoomSound : NSObject <RTCAudioDevice>
/** A telephone call is running. */
@property(atomic) BOOL isInterrupted;
/** The app is in the background, or about to be. */
@property(atomic) BOOL isAway;
/** A listener's headphones were removed while the app was in the background: the loudspeaker stays silent. */
@property(atomic) BOOL isHushed;
@end

/** Everything but `play` and `record` runs on WebRTC's audio thread, which `dispatchAsync` leads to. */
@implementation RoomSound {
  id<RTCAudioDeviceDelegate> _room;
  RTCAudioDeviceGetPlayoutDataBlock _give;
  RTCAudioDeviceDeliverRecordedDataBlock _take;
  RTCAudioDeviceRenderRecordedDataBlock _read;
  AudioUnit _unit;
  BOOL _hasMicrophone, _isWatched;
}

@synthesize isPlaying = _isPlaying, isRecording = _isRecording;

/** Runs before WebRTC's module is created, which takes its device from there. */
+ (void)load {
  WebRTCModuleOptions.sharedInstance.audioDevice = [self new];
}

- (instancetype)init {
  if (self = [super init]) {
    NSNotificationCenter *center = NSNotificationCenter.defaultCenter;
    [center addObserver:self selector:@selector(interrupt:) name:AVAudioSessionInterruptionNotification object:nil];
    [center addObserver:self selector:@selector(reroute:) name:AVAudioSessionRouteChangeNotification object:nil];
    [center addObserver:self selector:@selector(leave) name:UIApplicationWillResignActiveNotification object:nil];
    // The end of a call isn't always reported.
    [center addObserver:self selector:@selector(comeBack) name:UIApplicationDidBecomeActiveNotification object:nil];
  }
  return self;
}

- (void)interrupt:(NSNotification *)notice {
  const NSNumber *type = notice.userInfo[AVAudioSessionInterruptionTypeKey];
  self.isInterrupted = type.unsignedIntegerValue == AVAudioSessionInterruptionTypeBegan;
}

- (void)reroute:(NSNotification *)notice {
  const NSNumber *why = notice.userInfo[AVAudioSessionRouteChangeReasonKey];
  if (why.unsignedIntegerValue == AVAudioSessionRouteChangeReasonOldDeviceUnavailable)
    self.isHushed = self.isAway && !_hasMicrophone;
}

- (void)leave {
  self.isAway = YES;
  [_room dispatchAsync:^{
    [self arrange];
  }];
}

- (void)comeBack {
  self.isInterrupted = self.isAway = self.isHushed = NO;
}

/**
 * In the background a microphone can't be opened, and an app without sound is suspended. So for a user on the mic
 * (see sound_session.ts) it stays open there, even if no one else is in the room.
 */
- (BOOL)needsMicrophone {
  return _isRecording ||
         (self.isAway && [AVAudioSession.sharedInstance.category isEqual:AVAudioSessionCategoryPlayAndRecord]);
}

static OSStatus play(void *sound, AudioUnitRenderActionFlags *flags, const AudioTimeStamp *time, UInt32 device,
                     UInt32 frames, AudioBufferList *into) {
  __unsafe_unretained RoomSound *self = (__bridge RoomSound *)sound;
  const OSStatus answer = self->_give(flags, time, device, frames, into);
  for (UInt32 i = 0; self.isHushed && i < into->mNumberBuffers; i++)
    memset(into->mBuffers[i].mData, 0, into->mBuffers[i].mDataByteSize);
  return answer;
}

static OSStatus record(void *sound, AudioUnitRenderActionFlags *flags, const AudioTimeStamp *time, UInt32 device,
                       UInt32 frames, AudioBufferList *nothing) {
  __unsafe_unretained RoomSound *self = (__bridge RoomSound *)sound;
  return self->_take(flags, time, device, frames, NULL, NULL, self->_read);
}

/** Always creates a new audio unit: a running one can't switch the microphone on or off. */
- (void)begin {
  [self end];
  _hasMicrophone = [self needsMicrophone];
  [AVAudioSession.sharedInstance setPreferredIOBufferDuration:PIECE error:nil];
  [AVAudioSession.sharedInstance setActive:YES error:nil];
  const AudioComponentDescription kind = {
      .componentType = kAudioUnitType_Output,
      // The first cancels the echo.
      .componentSubType = _hasMicrophone ? kAudioUnitSubType_VoiceProcessingIO : kAudioUnitSubType_RemoteIO,
      .componentManufacturer = kAudioUnitManufacturer_Apple,
  };
  AudioUnit unit;
  if (AudioComponentInstanceNew(AudioComponentFindNext(NULL, &kind), &unit)) return;
  _unit = unit;
  _read = ^(AudioUnitRenderActionFlags *flags, const AudioTimeStamp *time, NSInteger device, UInt32 frames,
            AudioBufferList *into, void *nothing) {
    return AudioUnitRender(unit, flags, time, (UInt32)device, frames, into);
  };
  const UInt32 plays = YES, records = _hasMicrophone;
  const AURenderCallbackStruct player = {play, (__bridge void *)self}, recorder = {record, (__bridge void *)self};
  const struct {
    AudioUnitPropertyID property;
    AudioUnitScope scope;
    AudioUnitElement device;
    const void *value;
    UInt32 size;
  } settings[] = {
      {kAudioOutputUnitProperty_EnableIO, kAudioUnitScope_Output, LOUDSPEAKER, &plays, sizeof plays},
      {kAudioOutputUnitProperty_EnableIO, kAudioUnitScope_Input, MICROPHONE, &records, sizeof records},
      {kAudioUnitProperty_StreamFormat, kAudioUnitScope_Input, LOUDSPEAKER, &FORMAT, sizeof FORMAT},
      {kAudioUnitProperty_SetRenderCallback, kAudioUnitScope_Input, LOUDSPEAKER, &player, sizeof player},
      {kAudioUnitProperty_StreamFormat, kAudioUnitScope_Output, MICROPHONE, &FORMAT, sizeof FORMAT},
      {kAudioOutputUnitProperty_SetInputCallback, kAudioUnitScope_Global, MICROPHONE, &recorder, sizeof recorder},
  };
  for (int i = 0; i < (_hasMicrophone ? 6 : 4); i++)
    AudioUnitSetProperty(unit, settings[i].property, settings[i].scope, settings[i].device, settings[i].value,
                         settings[i].size);
  if (!AudioUnitInitialize(unit)) AudioOutputUnitStart(unit);
}

- (void)end {
  if (!_unit) return;
  AudioOutputUnitStop(_unit);
  AudioUnitUninitialize(_unit);
  AudioComponentInstanceDispose(_unit);
  _unit = NULL;
  [_room notifyAudioOutputInterrupted];
  [_room notifyAudioInputInterrupted];
}

/**
 * Starts, stops or replaces the audio unit as needed. Checks again every second: other sounds of the app may stop the
 * unit, and a new one can fail right after another was stopped.
 */
- (BOOL)arrange {
  const BOOL records = [self needsMicrophone], isNeeded = _isPlaying || records;
  UInt32 isRunning = NO, size = sizeof isRunning;
  if (_unit)
    AudioUnitGetProperty(_unit, kAudioOutputUnitProperty_IsRunning, kAudioUnitScope_Global, 0, &isRunning, &size);
  if (!isNeeded || self.isInterrupted) [self end];
  else if (!isRunning || _hasMicrophone != records) [self begin];
  if (!isNeeded || _isWatched) return YES;
  _isWatched = YES;
  id<RTCAudioDeviceDelegate> room = _room;
  dispatch_after(dispatch_time(DISPATCH_TIME_NOW, NSEC_PER_SEC), dispatch_get_main_queue(), ^{
    [room dispatchAsync:^{
      self->_isWatched = NO;
      [self arrange];
    }];
  });
  return YES;
}

- (BOOL)startPlayout {
  _isPlaying = YES;
  return [self arrange];
}

- (BOOL)stopPlayout {
  _isPlaying = NO;
  return [self arrange];
}

- (BOOL)startRecording {
  _isRecording = YES;
  return [self arrange];
}

- (BOOL)stopRecording {
  _isRecording = NO;
  return [self arrange];
}

- (BOOL)initializeWithDelegate:(id<RTCAudioDeviceDelegate>)room {
  _room = room;
  _give = room.getPlayoutData;
  _take = room.deliverRecordedData;
  return YES;
}

- (BOOL)terminateDevice {
  _isPlaying = _isRecording = self.isAway = NO;
  [self arrange];
  _room = nil;
  return YES;
}

- (BOOL)isInitialized {
  return _room != nil;
}

- (BOOL)initializePlayout {
  return YES;
}

- (BOOL)isPlayoutInitialized {
  return YES;
}

- (BOOL)initializeRecording {
  return YES;
}

- (BOOL)isRecordingInitialized {
  return YES;
}

- (double)deviceInputSampleRate {
  return FORMAT.mSampleRate;
}

- (double)deviceOutputSampleRate {
  return FORMAT.mSampleRate;
}

- (NSInteger)inputNumberOfChannels {
  return 1;
}

- (NSInteger)outputNumberOfChannels {
  return 1;
}

- (NSTimeInterval)inputIOBufferDuration {
  return PIECE;
}

- (NSTimeInterval)outputIOBufferDuration {
  return PIECE;
}

- (NSTimeInterval)inputLatency {
  return AVAudioSession.sharedInstance.inputLatency;
}

- (NSTimeInterval)outputLatency {
  return AVAudioSession.sharedInstance.outputLatency;
}

@end
