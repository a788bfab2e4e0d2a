#include "game/castle/dungeon/ZDCStairsRoomGate.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

constexpr Vec3 StairsGateUp{-1.82f, 4.758f, 0}, StairsGateDown{-1.82f, 1.2f, 0};

void ZDCStairsRoomGate::Start() { Kit::OnTap(this, &ZDCStairsRoomGate::GateClick_OnPointerDown); }

void ZDCStairsRoomGate::GateClick_OnPointerDown(Object*, Vec2) {
    if (isOpen) Close();
    else Open();
}

void ZDCStairsRoomGate::Open() {
    SetOpen(true);
    if (button) button->Place().SetScale({0.01f, 0.01f, 1});
    Tweens::Stop(button, TweenKind::ScaleTo);  // after two quick taps it grows anew
    Tweens::Start(button, {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .time = 0.5f, .ease = Ease::OutBack});
    Kit::PlaySound(stairsLeverOpen);
    Kit::PlaySound(stairsMetalGateOpen);
}

void ZDCStairsRoomGate::Close() {
    SetOpen(false);
    Kit::PlaySound(stairsLeverClose);
    Kit::PlaySound(stairsMetalGateClose);
}

void ZDCStairsRoomGate::SetOpen(bool open) {
    isOpen = open;
    Kit::Show(openSprite, open);
    Kit::Show(closeSprite, !open);
    Kit::Show(button, open);
    Tweens::Start(gate, {.to = open ? StairsGateUp : StairsGateDown, .ease = Ease::InOutSine, .local = true});
}

void ZDCStairsRoomGate::Describe(TypeBuilder<ZDCStairsRoomGate>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomGate");
    type.Base<Component>();
    type.Field("openSprite", &ZDCStairsRoomGate::openSprite);
    type.Field("closeSprite", &ZDCStairsRoomGate::closeSprite);
    type.Field("button", &ZDCStairsRoomGate::button);
    type.Field("gate", &ZDCStairsRoomGate::gate);
    type.Field("stairsLeverOpen", &ZDCStairsRoomGate::stairsLeverOpen);
    type.Field("stairsLeverClose", &ZDCStairsRoomGate::stairsLeverClose);
    type.Field("stairsMetalGateOpen", &ZDCStairsRoomGate::stairsMetalGateOpen);
    type.Field("stairsMetalGateClose", &ZDCStairsRoomGate::stairsMetalGateClose);
}
template struct Registered<ZDCStairsRoomGate>;
