#include "game/household/table/ZDEPlate.h"
#include <cmath>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/table/ZDESilverware.h"
#include "game/household/table/ZDESoupLaddle.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static constexpr float SecondsForSip = 0.7f;
static const ContentName<ZDEPlate> SoupPart("soup", NameOf::PartOfObject);

void ZDEPlate::Start() {
    Ref<ZDSocket> plateSocket = PlateSocket();
    if (!plateSocket) return;
    plateSocket->OnReceivedObject.Add(this, &ZDEPlate::HandleRecieve);
    plateSocket->draggableIgnoreInterogations.Add(this, &ZDEPlate::IgnoreDraggable);
    CheckSoup();
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDEPlate::CheckSoup);

    if (Transform* parent = Place().Parent(); parent && parent->Parent())
        dho = parent->Parent()->Owner().Get<ZDDraggableObject>();
    if (!dho) return;
    dho->OnOverSocketHold.Add(this, &ZDEPlate::HandleHold);
    dho->OnOverHoverHold.Add(this, &ZDEPlate::HandleHover);
    dho->OnDestroyEvent.Add(this, &ZDEPlate::HandleLeavesPlay);
}

bool ZDEPlate::CheckType(CulteryType type, bool take) const {
    return Kit::Contains(take ? canTakeWith : canPutWith, type);
}

bool ZDEPlate::IgnoreDraggable(ZDDraggableObject* draggable, Vec2) {
    if (draggable->Owner().Get<ZDESilverware>()) return false;
    if (hasSoup()) return !draggable->Owner().Get<ZDESoupLaddle>();
    Ref<ZDDraggableObject> first = PlateSocket()->FirstChild();
    Ref<ZDEFoodItem> food = first ? first->Owner().Get<ZDEFoodItem>() : nullptr;
    return food && food->isOnlyFood;
}

void ZDEPlate::HandleRecieve(Object*, ZDDraggableObject* draggable) {
    if (Kit::SocketOf(*draggable) != PlateSocket()) return;  // it has refused to stay
    if (Ref<ZDEFoodItem> food = draggable->Owner().Get<ZDEFoodItem>()) food->StayOn(*PlateSocket());
    Ref<ZDESoupLaddle> ladle = draggable->Owner().Get<ZDESoupLaddle>();
    if (!ladle) return;
    if (!ladle->isEmpty()) Serve(*ladle->soupSprite);
    PlateSocket()->Remove(draggable);
    Destroy(&ladle->Owner());
}

// ---- soup

void ZDEPlate::Serve(const SceneObject& soup) {
    ClearSoup();
    soupInstance = &Copy(soup, {WorldPositionX(), WorldPositionY() - soupYOffset, 0}, {}, &Owner());
    soupInstance->Place().SetScale(_soupScale);
}

void ZDEPlate::scaleSoup() {
    if (!soupInstance) return;
    const float rest = 1 - 1 / static_cast<float>(soupPortions);
    const float last = _soupScale.x * std::pow(rest, static_cast<float>(soupPortions - 1));
    Transform& soup = soupInstance->Place();
    if (soup.Scale().x < last * 1.01f) return ClearSoup();
    soup.SetScale(soup.Scale() * rest);
}

void ZDEPlate::ClearSoup() {
    if (soupInstance) Destroy(soupInstance);
    soupInstance = nullptr;
}

void ZDEPlate::CheckSoup() {
    if (hasSoup()) return;
    for (Transform* child : Place().Children())
        if (Kit::NameContains(child->Owner().name, SoupPart) && !child->Owner().Get<ZDDraggableObject>()) {
            soupInstance = &child->Owner();
            return;
        }
}

// ---- at a mouth, and over the bin

void ZDEPlate::HandleHover(Object*, ZDHovering* hover) {
    if (!hasSoup()) return ZDDraggableObject::SimulateOnOverHoverHold(PlateSocket()->FirstChild(), this, hover);
    if (!Eating::IsMouth(hover) || !Eating::HasWaited(dho, SecondsForSip)) return;
    Ref<SpriteRenderer> soup = soupInstance->Below<SpriteRenderer>();
    Eating::ShowCrumbsAt(*hover, soup ? soup->color : Kit::White);
    Kit::PlaySound(Eating::DefaultSound());
    dho->NoteUse();
    scaleSoup();
}

void ZDEPlate::HandleHold(Object*, ZDSocket* socket) {
    if (!Kit::IsOfType(socket, Eating::TrashCan) || !Eating::HasWaited(dho, 1.5f)) return;
    ClearSoup();
    TaggedRoutines::Run(*this, "platethrow", YThrowAway(socket));
}

Routine ZDEPlate::YThrowAway(Ref<ZDSocket> trashCan) {
    while (Kit::GlideToSocket(PlateSocket()->FirstChild(), trashCan)) co_await Seconds(0.5f);
}

void ZDEPlate::Describe(TypeBuilder<ZDEPlate>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPlate");
    type.Base<ZDBehaviour, IDish>();
    type.Field("canTakeWith", &ZDEPlate::canTakeWith);
    type.Field("canPutWith", &ZDEPlate::canPutWith);
    type.Field("soupPortions", &ZDEPlate::soupPortions);
    type.Method("hasSoup", &ZDEPlate::hasSoup);
    type.Method("scaleSoup", &ZDEPlate::scaleSoup);
    type.Method("CheckSoup", &ZDEPlate::CheckSoup);
}
template struct Registered<ZDEPlate>;
