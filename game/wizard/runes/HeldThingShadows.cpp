#include "game/wizard/runes/HeldThingShadows.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"

void HeldThingShadows::Start() {
    ZDCameraManager::Instance()->onPointerDown.Add(this, &HeldThingShadows::HandleFinger);
    ZDCameraManager::Instance()->onPointerUp.Add(this, &HeldThingShadows::HandleFinger);
    Kit::RestNowAndBeforeSaves(this, &HeldThingShadows::Clear);
}

void HeldThingShadows::HandleFinger(Vec2) { StartRoutine(UpdateVis()); }

// The camera tells of a finger before that has taken or released anything.
Routine HeldThingShadows::UpdateVis() {
    co_await EndOfFrame();
    LookAtFingers();
    co_await EndOfFrame();
    co_await EndOfFrame();
    ShowShadows();
}

void HeldThingShadows::LookAtFingers() {
    std::vector<Ref<ZDDraggableObject>> held;
    for (const Ref<IInput>& input : ZDCameraManager::Instance()->GetCurrentObjects())
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(input.Get()); thing && IsForBoard(thing->Owner()))
            held.emplace_back(thing);
    std::erase_if(set, [&](const Ref<ZDDraggableObject>& thing) { return !Kit::Contains(held, thing); });
    for (const Ref<ZDDraggableObject>& thing : held)
        if (!Kit::Contains(set, thing)) set.push_back(thing);
}

void HeldThingShadows::ShowShadows() {
    Ref<Sprite> shadow = !set.empty() && set.back() ? set.back()->Sprites()->MainSprite()->sprite : nullptr;
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [&](SpriteRenderer& slot) {
        Ref<ZDSocket> socket = slot.Owner().Below<ZDSocket>();
        if (socket && (!shadow || (!slot.Owner().Below<ZDDraggableObject>() && IsPlaceOfHeld(*socket))))
            slot.sprite = shadow;
    });
}

void HeldThingShadows::Clear() {
    set.clear();
    ShowShadows();
}

void HeldThingShadows::Describe(TypeBuilder<HeldThingShadows>& type) {
    type.Name("Game", "HeldThingShadows");
    type.Base<ZDBehaviour>();
}
template struct Registered<HeldThingShadows>;
