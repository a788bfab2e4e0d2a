#include "game/wizard/runes/ZDCRunicTranspHover.h"
#include <algorithm>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCRunicTranspHover> RuneTag("MagicRunes", NameOf::Tag);

static std::vector<Ref<ZDDraggableObject>> HeldRunes() {
    std::vector<Ref<ZDDraggableObject>> runes;
    for (const Ref<IInput>& held : ZDCameraManager::Instance()->GetCurrentObjects()) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
        if (thing && thing->Owner().tag == RuneTag) runes.emplace_back(thing);
    }
    return runes;
}

void ZDCRunicTranspHover::Start() {
    Ref<ZDCameraManager> camera = ZDCameraManager::Instance();
    camera->onPointerDown.Add(this, &ZDCRunicTranspHover::HandlePointerDown);
    camera->onPointerUp.Add(this, &ZDCRunicTranspHover::HandlePointerUp);
}

void ZDCRunicTranspHover::HandlePointerDown(Vec2) { StartRoutine(YAfterFingers(true)); }

void ZDCRunicTranspHover::HandlePointerUp(Vec2) { StartRoutine(YAfterFingers(false)); }

// The camera tells of a finger before that has taken or released anything.
Routine ZDCRunicTranspHover::YAfterFingers(bool isDown) {
    co_await EndOfFrame();
    if (isDown) Down();
    else Up();
}

void ZDCRunicTranspHover::Down() {
    for (const Ref<ZDDraggableObject>& rune : HeldRunes())
        if (!Kit::Contains(sets, rune)) sets.push_back(rune);
    StartRoutine(UpdateVis());
}

void ZDCRunicTranspHover::Up() {
    std::vector<Ref<ZDDraggableObject>> held = HeldRunes();
    std::erase_if(sets, [&](const Ref<ZDDraggableObject>& rune) { return !Kit::Contains(held, rune); });
    StartRoutine(UpdateVis());
}

Routine ZDCRunicTranspHover::UpdateVis() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    std::erase_if(sets, [](const Ref<ZDDraggableObject>& rune) { return !rune; });
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [this](SpriteRenderer& slot) {
        Ref<ZDSocket> socket = slot.Owner().Below<ZDSocket>();
        if (!socket) return;
        if (sets.empty()) slot.sprite = nullptr;
        else if (!slot.Owner().Below<ZDDraggableObject>() && IsPlaceOfHeldRune(*socket))
            slot.sprite = sets.back()->Sprites()->MainSprite()->sprite;
    });
}

bool ZDCRunicTranspHover::IsPlaceOfHeldRune(const ZDSocket& socket) const {
    Ref<ZDEDataHolder> place = socket.Owner().Get<ZDEDataHolder>();
    return place && std::ranges::any_of(
                        sets, [&](ZDDraggableObject* rune) { return ZDEDataHolder::IsNamed(rune, place->strings); });
}

void ZDCRunicTranspHover::Describe(TypeBuilder<ZDCRunicTranspHover>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCRunicTranspHover");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCRunicTranspHover>;
