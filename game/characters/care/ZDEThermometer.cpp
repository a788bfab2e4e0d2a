#include "game/characters/care/ZDEThermometer.h"
#include <limits>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEThermometer::Wake() {
    ZDEOnHoverUpAttach::Wake();
    OnAttach.Add(this, &ZDEThermometer::HandleAttach);
    OnDetach.Add(this, &ZDEThermometer::HandleDetach);
}

// It may have been saved half-way.
void ZDEThermometer::Start() {
    ZDEOnHoverUpAttach::Start();
    if (attached) ShowAtOnce(static_cast<float>(rotateToZ), maxScaleX);
    else ShowAtOnce(LocalRotation(), minScaleX);
}

void ZDEThermometer::OnOverHoverUp(Object* sender, ZDHovering* hover) {
    ZDEOnHoverUpAttach::OnOverHoverUp(sender, hover);
    if (attached) rotate();
}

void ZDEThermometer::HandleAttach(Object*, ZDHovering*) {
    _originalSortingOrder = Draggable()->SortingOrder();
    Draggable()->SetSortingOrder(std::numeric_limits<int>::max());
}

void ZDEThermometer::HandleDetach(Object*) {
    Draggable()->SetSortingOrder(_originalSortingOrder);
    rotateBack();
}

void ZDEThermometer::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    float angle = 0;
    for (const ZDSocketTag& tag : Draggable()->socketTags)
        if (tag.socketTag == socket->socketTag) angle = tag.rotate;
    ShowAtOnce(angle, minScaleX);
}

void ZDEThermometer::rotate() { Animate(static_cast<float>(rotateToZ), maxScaleX, increaseTempSound); }
void ZDEThermometer::rotateBack() { Animate(0, minScaleX, decreaseTempSound); }

void ZDEThermometer::Animate(float angle, float bar, AudioClip* sound) {
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo, .to = OnlyZ(angle), .time = duration});
    if (scaleLiquid)
        Tweens::Start(scaleLiquid,
                      {.kind = TweenKind::ScaleTo, .to = Vec3{bar, 1, 1}, .time = duration, .ease = Ease::Linear});
    _audio.Play(*this, sound);
}

void ZDEThermometer::ShowAtOnce(float angle, float bar) {
    Tweens::Stop(&Owner());
    SetLocalRotation(angle);
    if (!scaleLiquid) return;
    Tweens::Stop(scaleLiquid);
    scaleLiquid->Place().SetScale({bar, 1, 1});
}

void ZDEThermometer::Describe(TypeBuilder<ZDEThermometer>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEThermometer");
    type.Base<ZDEOnHoverUpAttach>();
    type.Field("increaseTempSound", &ZDEThermometer::increaseTempSound);
    type.Field("decreaseTempSound", &ZDEThermometer::decreaseTempSound);
    type.Field("scaleLiquid", &ZDEThermometer::scaleLiquid);
    type.Field("rotateToZ", &ZDEThermometer::rotateToZ);
    type.Field("duration", &ZDEThermometer::duration);
    type.Field("minScaleX", &ZDEThermometer::minScaleX);
    type.Field("maxScaleX", &ZDEThermometer::maxScaleX);
    type.Method("rotate", &ZDEThermometer::rotate);
    type.Method("rotateBack", &ZDEThermometer::rotateBack);
}
template struct Registered<ZDEThermometer>;
