#include "game/castle/twins/ZDCTwinsRoomOwnEye.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Children.h"
#include "game/kit/Objects.h"

void ZDCTwinsRoomOwnEye::Start() {
    eye = Kit::ChildAt(Owner(), 0);
    eyeBrows = Kit::ChildAt(Owner(), 1);
}

void ZDCTwinsRoomOwnEye::OpenEyes() {
    Kit::Hide(eye);
    MoveBrows(0.13f);
}

void ZDCTwinsRoomOwnEye::CloseEyes() {
    Kit::Show(eye);
    MoveBrows(0.113f);
}

void ZDCTwinsRoomOwnEye::MoveBrows(float height) {
    if (eyeBrows)
        Tweens::Start(eyeBrows,
                      {.to = Vec3{0.006f, height, -0.02f}, .time = 0.5f, .ease = Ease::Linear, .local = true});
}

void ZDCTwinsRoomOwnEye::Describe(TypeBuilder<ZDCTwinsRoomOwnEye>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomOwnEye");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCTwinsRoomOwnEye>;
