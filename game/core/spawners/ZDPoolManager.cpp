#include "game/core/spawners/ZDPoolManager.h"
#include <algorithm>
#include <iterator>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ComingHome.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"

void ZDPoolManager::HandleAwake() {
    if (Instance().Get() == this) objects.clear();  // those of the scene before
    Stocks::Forget();
    ManagerSingleton::HandleAwake();
    onDestroyDraggable.RemoveAllListeners();
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDPoolManager::BeforeSave);
    ZDSharing::Instance().onBeforeLoad.AddOnce(this, &ZDPoolManager::BeforeSave);
}

void ZDPoolManager::HandleUpdate() {
    for (auto each = objectAnimations.begin(); each != objectAnimations.end();)
        each = !each->Draggable() || each->Update() ? objectAnimations.erase(each) : std::next(each);
}

void ZDPoolManager::BeforeSave() {
    for (ObjectIntroAnimation& animation : std::exchange(objectAnimations, {}))
        if (animation.Draggable()) animation.Finish();
}

// ---- the table

void ZDPoolManager::AddItem(ZDIdentifier* identifier) {
    objects.push_back({identifier->ID, identifier});
    requireSort = true;
}

void ZDPoolManager::RemoveItem(ZDIdentifier* identifier) {
    std::erase_if(objects, [&](const IdentifierHolder& entry) { return entry.Identifier.Id() == identifier->Id(); });
}

void ZDPoolManager::CheckIfSorted() {
    if (!std::exchange(requireSort, false)) return;
    // An item that dies without ever having woken does not take itself out.
    std::erase_if(objects, [](const IdentifierHolder& entry) { return !entry.Identifier; });
    std::stable_sort(objects.begin(), objects.end(), [](const auto& a, const auto& b) { return a.ID < b.ID; });
}

Ref<SceneObject> ZDPoolManager::GetObject(int32_t objID) {
    CheckIfSorted();
    auto entry = std::lower_bound(objects.begin(), objects.end(), objID,
                                  [](const auto& entry, int32_t id) { return entry.ID < id; });
    for (; entry != objects.end() && entry->ID == objID; ++entry) {
        if (!entry->Identifier || entry->Identifier->Owner().IsActive()) continue;
        Ref<ZDShareItem> item = entry->Identifier->Owner().Get<ZDShareItem>();
        if (!item || item->IsFromThisGame()) return &entry->Identifier->Owner();
    }
    return nullptr;
}

std::vector<Ref<SceneObject>> ZDPoolManager::GetObjectsFromList(const std::vector<int32_t>& objectsID, int maxCount,
                                                                ShouldAccept shouldAccept) {
    std::vector<Ref<SceneObject>> found;
    for (int32_t id : objectsID) {
        if (maxCount != 0 && static_cast<int>(found.size()) == maxCount) break;
        if (Ref<SceneObject> object = GetObject(id); object && (!shouldAccept || shouldAccept(*object)))
            found.push_back(object);
    }
    return found;
}

std::vector<Ref<SceneObject>> ZDPoolManager::GetObjectsFromChild(const std::vector<int32_t>& objectsID,
                                                                 Transform& transform, int maxCount,
                                                                 ShouldAccept shouldAccept) {
    std::vector<Ref<ZDIdentifier>> candidates;
    for (Transform* child : transform.Children())
        if (Ref<ZDIdentifier> identifier = child->Owner().Get<ZDIdentifier>()) candidates.push_back(identifier);

    std::vector<Ref<SceneObject>> found;
    for (int32_t id : objectsID) {
        if (maxCount != 0 && static_cast<int>(found.size()) == maxCount) break;
        auto candidate =
            std::find_if(candidates.begin(), candidates.end(), [&](const auto& each) { return each->ID == id; });
        if (candidate == candidates.end() || (shouldAccept && !shouldAccept((*candidate)->Owner()))) continue;
        found.push_back(&(*candidate)->Owner());
        candidates.erase(candidate);
    }
    return found;
}

Ref<SceneObject> ZDPoolManager::GetObjectFromChild(int32_t objectID, Transform& transform) {
    std::vector<Ref<SceneObject>> found = GetObjectsFromChild({objectID}, transform, 1);
    return found.empty() ? nullptr : found.front();
}

// ---- out of play

void ZDPoolManager::DestroySceneObject(ZDBehaviour* obj) {
    Ref<ZDBehaviour> leaving = obj;
    bool taken = false;
    for (bool leftAlone : onDestroyDraggable.InvokeEach(obj)) taken |= !leftAlone;
    if (!leaving) return;

    Ref<ZDShareItem> item = obj->Owner().Get<ZDShareItem>();
    Ref<ZDDraggableObject> draggable = obj->Owner().Get<ZDDraggableObject>();
    if (!taken && draggable && draggable->startSocket == ZDDraggableObject::HasNoHome) {
        draggable->SetActive(false);
        return Destroy(&draggable->Owner());
    }
    if (!taken && ZDGameManager::Instance()->enableSharing && item && !item->IsFromThisGame()) {
        const std::string origin = item->shareInformations.originGame;
        for (const Ref<ZDShareItem>& held : item->WithContents())  // what is from elsewhere stays, with all it holds
            if (held && held->shareInformations.originGame != origin && ZDUtilities::IsChildOf(*held, *obj))
                held->Owner().Get<ZDDraggableObject>()->DestroyMe();
        Log::Try([&] { ZDSharing::Instance().SaveToRestoreFolder(item); }, obj);
        if (ZDShareItem::IsPresent(item) && draggable) draggable->BeginDrop();  // it stays, and lands in a room's save
    } else if (draggable) {
        AfterObjectDestroy(draggable);
    } else {
        obj->SetActive(false);
    }
}

void ZDPoolManager::AfterObjectDestroy(ZDDraggableObject* draggable) {
    if (!draggable->Owner().IsActiveInHierarchy()) return;  // a spawner has it
    // A save may already have asked this manager to finish its animations, and must not store a new one.
    if (ZDSharing::Instance().beforeSave) return ComingHome::PutBack(*draggable);
    // A machine may use it up as soon as it is back: then it begins to wait anew.
    auto waiting = std::ranges::find(objectAnimations, Ref(draggable), &ObjectIntroAnimation::Draggable);
    if (waiting == objectAnimations.end()) objectAnimations.emplace_back(draggable);
    else *waiting = ObjectIntroAnimation(draggable);
}

// ---- back again

ZDPoolManager::ObjectIntroAnimation::ObjectIntroAnimation(ZDDraggableObject* draggable)
    : instanceCreationTime(static_cast<float>(Clock::Now())), draggable(draggable) {
    draggable->SetWorldPosition(ComingHome::SpotOf(*draggable));
    draggable->Physics()->SetSimulated(false);
    draggable->Sprites()->SetActive(false);
}

bool ZDPoolManager::ObjectIntroAnimation::Update() {
    if (!Clock::Reached(instanceCreationTime + startOffsetTime)) return false;
    Ref<ZDSprites> sprites = draggable->Sprites();
    if (!sprites->Active()) {
        Arrive();
        if (!sprites || !sprites->Active()) return false;  // used up again
        sprites->SetScale({0.0001f, 0.0001f});             // too small to see
        if (Ref<Collider> pick = draggable->Physics()->DraggableCollider()) outOfReach = pick->Lock();
        return false;
    }
    speed += Clock::FrameTime * 0.5f;
    // Both axes step on their own, so that the growth takes 15 frames.
    Vec2 scale = sprites->Scale();
    sprites->SetScale({std::min(scale.x + speed, 1.f), std::min(scale.y + speed, 1.f)});
    if (sprites->Scale() != Vec2{1, 1}) return false;
    Finish();
    return true;
}

void ZDPoolManager::ObjectIntroAnimation::Arrive() {
    draggable->Sprites()->SetActive(true);
    ComingHome::PutBack(*draggable);
}

void ZDPoolManager::ObjectIntroAnimation::Finish() {
    draggable->SetActive(true);
    if (!draggable->Sprites()->Active()) Arrive();
    if (!draggable) return;
    draggable->Sprites()->SetScale({1, 1});
    outOfReach = {};
    if (draggable->recalcCollider) draggable->Physics()->UpdateDragCollider();
}

void ZDPoolManager::Describe(TypeBuilder<ZDPoolManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDPoolManager");
    type.Base<Asset, IManager>();
    type.Field("foodParticle", &ZDPoolManager::foodParticle);
    type.Field("cookParticle", &ZDPoolManager::cookParticle);
    type.Field("sleepAudioGeneral", &ZDPoolManager::sleepAudioGeneral);
    type.Field("sleepAudioGirl", &ZDPoolManager::sleepAudioGirl);
    type.Field("sleepAudioBaby", &ZDPoolManager::sleepAudioBaby);
}
template struct Registered<ZDPoolManager>;
