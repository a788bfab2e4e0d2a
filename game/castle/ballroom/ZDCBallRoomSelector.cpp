#include "game/castle/ballroom/ZDCBallRoomSelector.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCBallRoomSelector::Start() { Kit::OnTap(this, &ZDCBallRoomSelector::Click_OnPointerDown); }

void ZDCBallRoomSelector::Click_OnPointerDown(Object*, Vec2) { MoveSelector(); }

void ZDCBallRoomSelector::MoveSelector() {
    if (selectorPosition > 3) selectorPosition = 0;
    PlaySelectorAnim();
    ++selectorPosition;
}

void ZDCBallRoomSelector::PlaySelectorAnim() {
    Kit::PlaySoundAt(*this, tapePlayerClickSound);
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo,
                             .to = Vec3{0, 0, -90 * static_cast<float>(selectorPosition)},
                             .ease = Ease::InOutSine,
                             .local = true});
}

void ZDCBallRoomSelector::Describe(TypeBuilder<ZDCBallRoomSelector>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomSelector");
    type.Base<Component>();
    type.Field("tapePlayerClickSound", &ZDCBallRoomSelector::tapePlayerClickSound);
    type.Method("GetSelectorPosition", &ZDCBallRoomSelector::GetSelectorPosition);
}
template struct Registered<ZDCBallRoomSelector>;
