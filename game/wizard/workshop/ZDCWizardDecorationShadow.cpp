#include "game/wizard/workshop/ZDCWizardDecorationShadow.h"
#include "engine/content/ContentName.h"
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

static const ContentName<ZDCWizardDecorationShadow> CraftedTag("CraftedDeco", NameOf::Tag);

static std::vector<Ref<ZDDraggableObject>> HeldDecorations() {
    std::vector<Ref<ZDDraggableObject>> held;
    for (const Ref<IInput>& input : ZDCameraManager::Instance()->GetCurrentObjects())
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(input.Get()); thing && thing->Owner().tag == CraftedTag)
            held.push_back(thing);
    return held;
}

void ZDCWizardDecorationShadow::Start() {
    ZDCameraManager::Instance()->onPointerDown.Add(this, &ZDCWizardDecorationShadow::HandlePointerDown);
    ZDCameraManager::Instance()->onPointerUp.Add(this, &ZDCWizardDecorationShadow::HandlePointerUp);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardDecorationShadow::Clear);
}

void ZDCWizardDecorationShadow::HandlePointerDown(Vec2) { StartRoutine(DelayedDown()); }

void ZDCWizardDecorationShadow::HandlePointerUp(Vec2) {
    if (!set.empty()) StartRoutine(DelayedUp());
}

// A press is reported before the finger has picked anything.
Routine ZDCWizardDecorationShadow::DelayedDown() {
    co_await EndOfFrame();
    Down();
}

Routine ZDCWizardDecorationShadow::DelayedUp() {
    co_await EndOfFrame();
    Up();
}

void ZDCWizardDecorationShadow::Down() {
    for (const Ref<ZDDraggableObject>& decoration : HeldDecorations())
        if (!Kit::Contains(set, decoration)) set.push_back(decoration);
    if (!set.empty()) StartRoutine(UpdateVis());
}

void ZDCWizardDecorationShadow::Up() {
    std::vector<Ref<ZDDraggableObject>> held = HeldDecorations();
    std::erase_if(set, [&](const Ref<ZDDraggableObject>& decoration) { return !Kit::Contains(held, decoration); });
    StartRoutine(UpdateVis());
}

Routine ZDCWizardDecorationShadow::UpdateVis() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    ShowShadows();
}

void ZDCWizardDecorationShadow::ShowShadows() {
    Ref<Sprite> shadow = !set.empty() && set.back() ? set.back()->Sprites()->MainSprite()->sprite : nullptr;
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [&](SpriteRenderer& slot) {
        if (slot.Owner().Below<ZDSocket>() && (!shadow || !slot.Owner().Below<ZDDraggableObject>()))
            slot.sprite = shadow;
    });
}

void ZDCWizardDecorationShadow::Clear() {
    set.clear();
    ShowShadows();
}

void ZDCWizardDecorationShadow::Describe(TypeBuilder<ZDCWizardDecorationShadow>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDecorationShadow");
    type.Base<ZDBehaviour>();
    type.Field("set", &ZDCWizardDecorationShadow::set);
}
template struct Registered<ZDCWizardDecorationShadow>;
