#include "game/core/sharing/ZDShareItem.h"
#include <algorithm>
#include <iterator>
#include "engine/content/ContentCheck.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/Luggage.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"

bool ShareInformation::operator==(const ShareInformation& other) const {
    if (staticObjectID != 0 || other.staticObjectID != 0) return staticObjectID == other.staticObjectID;
    return objectID == other.objectID && originGame == other.originGame;
}

std::string ShareInformation::ToString() const { return originGame + "_" + std::to_string(objectID); }
bool ShareInformation::BelongToThisGame() const { return currentGame == SaveFolderNameBehaviour::SaveFolderName; }
bool ShareInformation::IsFromThisGame() const { return originGame == SaveFolderNameBehaviour::SaveFolderName; }

void ShareInformation::Describe(TypeBuilder<ShareInformation>& type) {
    type.Name("Game", "Zandrel.Core.ZDShareItem+ShareInformation");
    type.Field("originGame", &ShareInformation::originGame);
    type.Field("currentGame", &ShareInformation::currentGame);
    type.Field("objectID", &ShareInformation::objectID);
    type.Field("staticObjectID", &ShareInformation::staticObjectID);
    type.Field("memorySize", &ShareInformation::memorySize);
}
template struct Registered<ShareInformation>;

ZDShareItem::List ZDShareItem::FindAllShareItems(const Scene& scene) {
    return ZDUtilities::FindAllComponentsOfType<ZDShareItem>(scene);
}

ZDShareItem::List ZDShareItem::FindAllShareItems(const std::vector<Ref<SceneObject>>& trees) {
    List all;
    for (const Ref<SceneObject>& tree : trees)
        if (tree) std::ranges::copy(tree->AllBelow<ZDShareItem>(Inactive::Include), std::back_inserter(all));
    return all;
}

bool ZDShareItem::Travels(const SceneObject& object) {
    Ref<ZDShareItem> item = object.Get<ZDShareItem>();
    return item && item->enabledSharing;
}

ZDShareItem::List ZDShareItem::WithContents() const { return Owner().AllBelow<ZDShareItem>(Inactive::Include); }

void ZDShareItem::UpdateCurrentGame() {
    for (const Ref<ZDShareItem>& item : WithContents())
        item->shareInformations.currentGame = SaveFolderNameBehaviour::SaveFolderName;
}

// ---- becoming this game's

// At every enabling until it listens: a spawner puts its items to sleep before the wait is over.
void ZDShareItem::OnEnabled() {
    if (!isListening) StartRoutine(YListen());
}

// Sockets receive what they hold anew after a load, which is no deed of the player.
Routine ZDShareItem::YListen() {
    while (ZDSharing::Instance().IsLoading) co_await NextFrame();
    co_await EndOfFrame();
    co_await NextFrame();
    co_await EndOfFrame();
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>()) {
        draggable->OnPointerDown.AddOnce(this, &ZDShareItem::HandleOnPointerDown);
        draggable->OnRemovedFromSocket.AddOnce(this, &ZDShareItem::HandleSocketEvent);
        while (draggable->socketEnterRoutine) co_await NextFrame();
        draggable->OnOverSocketRecieve.AddOnce(this, &ZDShareItem::HandleSocketEvent);
    }
    isListening = true;
}

void ZDShareItem::HandleOnPointerDown(Object*, Vec2) { UpdateCurrentGame(); }

void ZDShareItem::HandleSocketEvent(Object*, ZDSocket* socket) {
    if (ZDSharing::Instance().IsLoading) return;
    if (Ref<ZDShareItem> carrier = socket ? socket->Owner().Above<ZDShareItem>() : nullptr)
        carrier->UpdateCurrentGame();
    UpdateCurrentGame();
}

// ---- leaving

std::vector<Ref<ZDDraggableObject>> ZDShareItem::GetFirstDraggables() const { return Luggage::Of(Owner()); }

void ZDShareItem::PutBackWhatStays() {
    for (const Ref<ZDDraggableObject>& held : GetFirstDraggables()) {
        if (!held) continue;
        if (Travels(held->Owner())) held->Owner().Get<ZDShareItem>()->PutBackWhatStays();
        else Luggage::SendHome(*held, Owner());
    }
}

void ZDShareItem::ProperDestroy() { ProperDestroy({this}); }

void ZDShareItem::ProperDestroy(const List& leaving) {
    List marked;
    for (const Ref<ZDShareItem>& item : leaving)
        if (IsPresent(item)) {
            item->imDone = true;
            marked.push_back(item);
        }
    for (const Ref<ZDShareItem>& item : marked)
        if (item) item->TakeApart();
}

void ZDShareItem::TakeApart() {
    if (!Owner().IsActiveInHierarchy()) {
        ZDUtilities::FreeTransform(*this);
        SetActive(true);
    }
    for (const Ref<ZDDraggableObject>& held : GetFirstDraggables()) {
        if (!held) continue;
        Ref<ZDShareItem> item = held->Owner().Get<ZDShareItem>();
        // What has no home went along, and may have been thrown away since.
        if (held->startSocket == ZDDraggableObject::HasNoHome && Travels(held->Owner())) item->ProperDestroy();
        else if (!item || !item->imDone) Luggage::SendHome(*held, Owner());
    }
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>()) Luggage::TakeOutOfSocket(*draggable);
    ZDUtilities::FreeTransform(*this);

    // Until the frame ends, no reference may find it in place of the object that replaces it, and nothing that stays
    // may pile up on it and go with it.
    for (const Ref<ZDIdentifier>& identifier : Owner().AllBelow<ZDIdentifier>(Inactive::Include))
        DestroyNow(identifier);
    SetActive(false);
    Destroy(&Owner());
}

void ZDShareItem::OnDestroyed() { imDone = true; }

void ZDShareItem::Describe(TypeBuilder<ZDShareItem>& type) {
    type.Name("Game", "Zandrel.Core.ZDShareItem");
    type.Base<ZDBehaviour>();
    type.Field("shareInformations", &ZDShareItem::shareInformations);
    type.Field("enabledSharing", &ZDShareItem::enabledSharing);
    type.Method("UpdateCurrentGame", &ZDShareItem::UpdateCurrentGame);
}
template struct Registered<ZDShareItem>;

namespace {
/// Of two with one identity a load destroys one; a pool knows what comes home only by its identifier.
const bool isShareItemChecked = ContentCheck::Add<ZDShareItem>([](ZDShareItem& item, ContentCheck& check) {
    std::vector<SaveFolderNameBehaviour*> folders = check.All<SaveFolderNameBehaviour>();
    if (!check.IsScene() || folders.empty()) return;
    const ShareInformation& identity = item.shareInformations;
    const std::string& folder = folders.front()->GetSaveFolderName();
    auto report = [&](const std::string& mistake) { check.Report(item, "shareInformations", mistake); };

    if (identity.originGame != folder || identity.currentGame != folder)
        return report("originGame and currentGame must be \"" + folder + "\" here: write \"@saveFolder\"");
    Ref<ZDIdentifier> identifier = item.Owner().Get<ZDIdentifier>();
    if (item.enabledSharing && identity.staticObjectID == 0 && (!identifier || identifier->ID != identity.objectID))
        return report("the objectID must be the object's identifier: write \"@identifier\"");
    for (ZDShareItem* earlier : check.All<ZDShareItem>()) {
        if (earlier == &item) break;
        if (earlier->shareInformations != identity) continue;
        std::string mistake =
            "each copy needs an objectID of its own, and this is that of " + check.PathOf(earlier->Owner());
        return identifier && identifier->ID == identity.Key() ? check.Report(*identifier, "ID", mistake)
                                                              : report(mistake);
    }
});
}
