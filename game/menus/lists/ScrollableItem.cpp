#include "game/menus/lists/ScrollableItem.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/Falling.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

AnimationCurve ScrollableItem::EaseInOut() { return {{{.time = 0, .value = 0}, {.time = 1, .value = 1}}}; }

ScrollableItem::ScrollableItem(SceneObject& wrapper, SceneObject& object, bool persistent)
    : parent(&wrapper), item(&object), hasColliders(object.Below<Collider>(Inactive::Include)), persistent(persistent) {
    object.Place().SetParent(&wrapper.Place(), Keep::Local);
    object.Place().SetScale({1, 1, 1});
    wrapper.Place().SetWorldPosition(offPos);
}

void ScrollableItem::SetPosition(Vec3 start, Vec3 destination) {
    curPos = start;
    dstPos = destination;
    doPos = true;
}

void ScrollableItem::SetScale(float scale) {
    if (scale >= 0) curScale = scale;
    dstScale = off ? 0 : 1;
    doScale = true;
}

void ScrollableItem::Update() {
    bool scrolling = doPos || doScale;
    if (doPos) Move();
    if (doScale) Scale();
    if (scrolling) parent->Place().SetPosition(curPos);
    bool rests = scrolling || off;  // a body that moved at no size would lose its place
    if (!persistent && hasColliders && rests != disabled) EnableDisableColliders(!rests);
}

void ScrollableItem::Move() {
    float distance = (dstPos - curPos).Length();
    float share = linear ? positionSpeed * 0.03f / distance : Clock::FrameTime * positionSpeed;
    curPos = Kit::Lerp(curPos, dstPos, share);
    if ((dstPos - curPos).Length() >= 0.001f) return;
    doPos = false;
    curPos = off ? offPos : dstPos;
}

void ScrollableItem::Scale() {
    curScale = Kit::MoveTowards(curScale, dstScale, Clock::FrameTime * scaleSpeed);
    doScale = curScale != dstScale;
    parent->Place().SetScale(Vec3{1, 1, 1} * scaleCurve.At(curScale));
}

// What is let go while the page turns falls to the front. A board on the move would take it along at another size, or
// leave it behind, and the next page would hide it from whoever turns back.
void ScrollableItem::LetFallPast() {
    std::vector<Ref<ZDDraggableObject>> things;
    Scenes::All(things);
    for (const Ref<ZDDraggableObject>& thing : things)
        if (thing->IsFalling())
            Kit::EachBelow<ZDPlacementCollider>(parent, Inactive::Skip, [&](ZDPlacementCollider& board) {
                Falling::PassBy(*thing, *board.Collider());
            });
}

void ScrollableItem::EnableDisableColliders(bool enable) {
    disabled = !enable;
    if (!locks.empty()) LetFallPast();
    locks.clear();
    for (const Ref<Body>& body : std::exchange(disabledList, {}))
        if (body) body->SetSimulated(true);
    if (enable) return;
    Kit::EachBelow<Collider>(parent, Inactive::Skip, [&](Collider& collider) {
        if (!collider.Owner().Above<Body>()) locks.push_back(collider.Lock());
    });
    Kit::EachBelow<Body>(parent, Inactive::Skip, [&](Body& body) {
        if (!body.IsSimulated()) return;
        body.SetSimulated(false);
        disabledList.emplace_back(&body);
    });
}
