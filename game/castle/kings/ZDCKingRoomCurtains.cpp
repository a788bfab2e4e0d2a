#include "game/castle/kings/ZDCKingRoomCurtains.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

constexpr float CurtainStepTime = 0.1f;

static void ShapeCurtain(SceneObject* curtain, float middle, float width) {
    if (Ref<BoxCollider> area = curtain ? curtain->Get<BoxCollider>() : nullptr) {
        area->SetOffset({middle, 0});
        area->SetSize({width, 5});
    }
}

void ZDCKingRoomCurtains::Start() {
    for (const auto& curtain : {_leftCurtain, _rightCurtain})
        if (Ref<ZDClickableObject> click = curtain ? curtain->Get<ZDClickableObject>() : nullptr)
            click->OnPointerDown.Add(this, &ZDCKingRoomCurtains::ClickableObject_OnPointerDown);
}

void ZDCKingRoomCurtains::ClickableObject_OnPointerDown(Object*, Vec2) {
    _isOpened = !_isOpened;
    StartRoutine(_isOpened ? OpenCurtain() : CloseCurtain());
}

Routine ZDCKingRoomCurtains::OpenCurtain() {
    for (int i = 0; i < Kit::Count(_leftCurtains) - 1; ++i) {
        Step(i, i + 1);
        ShapeCurtain(_leftCurtain, -0.5f, 1);
        ShapeCurtain(_rightCurtain, 0.5f, 1);
        co_await Seconds(CurtainStepTime);
    }
}

Routine ZDCKingRoomCurtains::CloseCurtain() {
    for (int i = Kit::Count(_leftCurtains) - 1; i > 0; --i) {
        Step(i, i - 1);
        ShapeCurtain(_leftCurtain, 0, 2.2f);
        ShapeCurtain(_rightCurtain, 0, 2.2f);
        co_await Seconds(CurtainStepTime);
    }
}

void ZDCKingRoomCurtains::Step(int from, int to) {
    for (const auto* pictures : {&_leftCurtains, &_rightCurtains}) {
        Kit::Hide(Kit::At(*pictures, from));
        Kit::Show(Kit::At(*pictures, to));
    }
    Kit::PlaySoundAt(*this, _curtainsOpenCloseAudioClip);
}

void ZDCKingRoomCurtains::Describe(TypeBuilder<ZDCKingRoomCurtains>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingRoomCurtains");
    type.Base<ZDBehaviour>();
    type.Field("_leftCurtain", &ZDCKingRoomCurtains::_leftCurtain);
    type.Field("_rightCurtain", &ZDCKingRoomCurtains::_rightCurtain);
    type.Field("_leftCurtains", &ZDCKingRoomCurtains::_leftCurtains);
    type.Field("_rightCurtains", &ZDCKingRoomCurtains::_rightCurtains);
    type.Field("_curtainsOpenCloseAudioClip", &ZDCKingRoomCurtains::_curtainsOpenCloseAudioClip);
}
template struct Registered<ZDCKingRoomCurtains>;
