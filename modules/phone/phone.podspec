Pod::Spec.new do |s|
  s.name = 'phone'
  s.version = '1.0.0'
  s.summary = 'What the app needs of iPhones, and no library offers'
  s.author = 'morva'
  s.homepage = 'https://localhost'
  s.source = { git: '' }
  s.platform = :ios, '14.0'
  s.source_files = 'ios/*.m', 'beauty/*.{h,c}'
  s.compiler_flags = '-O3 -ffast-math' # in debug builds, too: the filter has a few milliseconds
  s.frameworks = 'AudioToolbox', 'AVFoundation', 'CoreGraphics', 'CoreVideo', 'UIKit', 'Vision'
  s.dependency 'React-Core'
  s.dependency 'react-native-webrtc'
end
