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
    StopRoutines();
    StartRoutine(Draw());
}

// From where they hang: a tap may turn them back half-way.
Routine ZDCKingRoomCurtains::Draw() {
    const int end = _isOpened ? Kit::Count(_leftCurtains) - 1 : 0;
    while (shown != end) {
        Show(shown + (_isOpened ? 1 : -1));
        ShapeCurtain(_leftCurtain, _isOpened ? -0.5f : 0, _isOpened ? 1 : 2.2f);
        ShapeCurtain(_rightCurtain, _isOpened ? 0.5f : 0, _isOpened ? 1 : 2.2f);
        co_await Seconds(CurtainStepTime);
    }
}

void ZDCKingRoomCurtains::Show(int picture) {
    for (const auto* pictures : {&_leftCurtains, &_rightCurtains}) {
        Kit::Hide(Kit::At(*pictures, shown));
        Kit::Show(Kit::At(*pictures, picture));
    }
    shown = picture;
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
