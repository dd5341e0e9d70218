#import <React/RCTBridgeModule.h>
#import <UIKit/UIKit.h>
#import <Vision/Vision.h>
#import <WebRTC/RTCCVPixelBuffer.h>
#import <react-native-webrtc/ProcessorProvider.h>
#import "beauty.h"

/** The width and height of a sticker in the filter, in pixels. */
static const int STICKER = 384;
/** The width of the picture that is searched for eyes, in pixels. */
static const int WIDTH = 240;
/** Every fifth picture is searched for eyes. With a sticker, which has to follow the face, every one is. */
static const int SELDOM = 5;
/** After so many pictures without a face, the face counts as gone. */
static const int PATIENCE = 5;

/** For drawings in memory, which begins with the upper left pixel. */
static CGContextRef contextOf(NSMutableData *pixels, int width, int height) {
  CGColorSpaceRef colours = CGColorSpaceCreateDeviceRGB();
  CGContextRef context = CGBitmapContextCreate(pixels.mutableBytes, width, height, 8, 4 * width, colours,
                                               kCGImageAlphaPremultipliedLast);
  CGColorSpaceRelease(colours);
  return context;
}

/** Applies the beauty filter and stickers to the camera's pictures: see modules/phone/beauty. */
@interface BeautyModule : NSObject <RCTBridgeModule, VideoFrameProcessorDelegate>
@end

@implementation BeautyModule {
  dispatch_queue_t _finder;
  int _pictures;
  // Used by several threads.
  struct look _look;
  NSData *_sticker;
  struct eyes _eyes;
  int _missed;
  BOOL _isFinding;
}

@synthesize callableJSModules = _callableJSModules;

RCT_EXPORT_MODULE(MorvaBeauty)

+ (BOOL)requiresMainQueueSetup {
  return NO;
}

- (instancetype)init {
  if (self = [super init]) {
    _finder = dispatch_queue_create("beauty", DISPATCH_QUEUE_SERIAL_WITH_AUTORELEASE_POOL);
    _missed = PATIENCE;
    [ProcessorProvider addProcessor:self forName:@"beauty"];
  }
  return self;
}

RCT_EXPORT_METHOD(setLook : (double)smooth white : (double)white redden : (double)redden pink : (double)pink eyeEnlarge
                  : (double)eyeEnlarge faceThin : (double)faceThin) {
  @synchronized(self) {
    _look = (struct look){smooth, white, redden, pink, eyeEnlarge, faceThin};
  }
}

/** A picture in base64; none takes the last one off. */
RCT_EXPORT_METHOD(wear : (NSString *)picture) {
  UIImage *read = [UIImage imageWithData:[[NSData alloc] initWithBase64EncodedString:picture options:0]];
  NSMutableData *pixels = [NSMutableData dataWithLength:4 * STICKER * STICKER];
  CGContextRef context = contextOf(pixels, STICKER, STICKER);
  CGContextDrawImage(context, CGRectMake(0, 0, STICKER, STICKER), read.CGImage);
  CGContextRelease(context);
  @synchronized(self) {
    _sticker = read ? pixels : nil;
    _missed = PATIENCE; // the eyes' position may be out of date
  }
}

/** On the thread that brings the pictures. */
- (RTCVideoFrame *)capturer:(RTCVideoCapturer *)capturer didCaptureVideoFrame:(RTCVideoFrame *)frame {
  static const struct look PLAIN;
  struct look look;
  struct eyes eyes;
  NSData *worn;
  BOOL isSeen, isFree;
  @synchronized(self) {
    look = _look;
    eyes = _eyes;
    worn = _sticker;
    isSeen = _missed < PATIENCE;
    isFree = !_isFinding;
  }
  if (!worn && !memcmp(&look, &PLAIN, sizeof look)) return frame;
  if (![frame.buffer isKindOfClass:RTCCVPixelBuffer.class]) return frame;
  CVPixelBufferRef buffer = ((RTCCVPixelBuffer *)frame.buffer).pixelBuffer;
  if (CVPixelBufferGetPlaneCount(buffer) != 2) return frame;
  CVPixelBufferLockBaseAddress(buffer, 0);
  uint8_t *colours = CVPixelBufferGetBaseAddressOfPlane(buffer, 1);
  const struct picture picture = {
      .y = CVPixelBufferGetBaseAddressOfPlane(buffer, 0),
      .u = colours,
      .v = colours + 1,
      .width = (int)CVPixelBufferGetWidth(buffer),
      .height = (int)CVPixelBufferGetHeight(buffer),
      .y_stride = (int)CVPixelBufferGetBytesPerRowOfPlane(buffer, 0),
      .uv_stride = (int)CVPixelBufferGetBytesPerRowOfPlane(buffer, 1),
      .uv_step = 2,
      .rotation = (int)frame.rotation,
  };
  const BOOL isShaped = worn || look.eye_enlarge > 0 || look.face_thin > 0;
  if (isFree && (worn || (isShaped && _pictures++ % SELDOM == 0))) [self findEyes:&picture];
  paint_skin(&picture, &look);
  const struct sticker sticker = {worn.bytes, STICKER};
  if (isShaped && isSeen) paint_face(&picture, &look, &eyes, worn ? &sticker : NULL);
  CVPixelBufferUnlockBaseAddress(buffer, 0);
  return frame;
}

/** Runs on its own thread, since it takes longer than the time between two pictures. */
- (void)findEyes:(const struct picture *)picture {
  const BOOL isUpright = picture->rotation % 180 == 0;
  const int height = isUpright ? WIDTH * picture->height / picture->width : WIDTH * picture->width / picture->height;
  NSMutableData *pixels = [NSMutableData dataWithLength:4 * WIDTH * height];
  glimpse(picture, pixels.mutableBytes, WIDTH, height);
  @synchronized(self) {
    _isFinding = YES;
  }
  dispatch_async(_finder, ^{
    const CGSize size = CGSizeMake(WIDTH, height);
    const CFTimeInterval begin = CACurrentMediaTime();
    CGContextRef context = contextOf(pixels, WIDTH, height);
    CGImageRef image = CGBitmapContextCreateImage(context);
    VNDetectFaceLandmarksRequest *request = [VNDetectFaceLandmarksRequest new];
    [[[VNImageRequestHandler alloc] initWithCGImage:image options:@{}] performRequests:@[ request ] error:nil];
    CGImageRelease(image);
    CGContextRelease(context);
    VNFaceLandmarks2D *face = request.results.firstObject.landmarks;
    NS_VALID_UNTIL_END_OF_SCOPE VNFaceLandmarkRegion2D *one = face.leftPupil, *other = face.rightPupil;
    const CGPoint *left = [one pointsInImageOfSize:size], *right = [other pointsInImageOfSize:size];
    if (![self takeEyes:left and:right in:size]) return;
    const NSNumber *time = @(1000 * (CACurrentMediaTime() - begin));
    [self->_callableJSModules invokeModule:@"RCTDeviceEventEmitter" method:@"emit" withArgs:@[ @"faceFound", time ]];
  });
}

/** They count from the lower edge, and are NULL where there is no face. Tells whether there was none before. */
- (BOOL)takeEyes:(const CGPoint *)one and:(const CGPoint *)other in:(CGSize)size {
  @synchronized(self) {
    const BOOL wasSeen = _missed < PATIENCE;
    _isFinding = NO;
    if (!one || !other) {
      if (wasSeen) _missed++;
      return NO;
    }
    const CGPoint *left = one->x < other->x ? one : other, *right = left == one ? other : one;
    _eyes = (struct eyes){left->x / size.width, 1 - left->y / size.height, right->x / size.width,
                          1 - right->y / size.height};
    _missed = 0;
    return !wasSeen;
  }
}

@end
