#include "game/characters/shifters/ZDEShifterDataHolder.h"
#include <algorithm>
#include <limits>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/shifters/ZDEDraggableShifter.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Lists.h"

using OrderingStyle = ZDEShifterDataHolder::Shifter::OrderingStyle;

// ---- one node

void ZDEShifterDataHolder::ShifterModule::Apply(ZDEDraggableShifter& item, const Shifter& shifter,
                                                ZDSocket* socket) const {
    if (!socket || shifter.keepInSocket) return Update(item, socket);
    ZDDraggableObject& draggable = *item.draggable;
    socket->Remove(&draggable);
    Update(item, socket);
    draggable.Place().SetParent(socket->Place().Parent());
    draggable.UpdateSorting(socket->SortingOrder(), socket->SortingLayerID());
    draggable.Physics()->SetKinematic(true);
}

void ZDEShifterDataHolder::ShifterModule::Update(ZDEDraggableShifter& item, ZDSocket* socket) const {
    ZDDraggableObject& draggable = *item.draggable;
    if (socket && (socket->GoToAnchorX || socket->GoToAnchorY)) {
        ZDUtilities::SocketTagTransform(socket, &draggable, false);  // for its angle: the place is the node's
        draggable.SetWorldPosition(socket->WorldPosition() + position);
    } else {
        draggable.SetLocalPosition(position);
    }
    if (Ref<ZDSprites> sprites = draggable.Sprites()) {
        sprites->SetLocalRotation(rotation);
        sprites->SetScale({scale, scale});
        sprites->SetMirror(flip);
    }
}

// ---- saving and loading

// The game manager wakes before any thing does, so the registry hears of a load first, and is empty when they claim.
void ZDEShifterDataHolder::HandleAwake() {
    ManagerSingleton::HandleAwake();
    inited = false;
    list.clear();
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDEShifterDataHolder::OnBeforeSave);
    ZDSharing::Instance().onAfterLoad.AddOnce(this, &ZDEShifterDataHolder::OnAfterLoad);
    if (Ref<ZDGameManager> game = ZDGameManager::Instance(); game && !game->enableSharing) OnAfterLoad();
}

void ZDEShifterDataHolder::HandleDisable() {
    ZDSharing::Instance().onBeforeSave.Remove(this, &ZDEShifterDataHolder::OnBeforeSave);
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDEShifterDataHolder::OnAfterLoad);
}

void ZDEShifterDataHolder::OnBeforeSave() { inited = false; }

void ZDEShifterDataHolder::OnAfterLoad() {
    if (std::exchange(inited, true)) return;
    for (const auto& [socket, ofSocket] : std::exchange(list, {}))
        for (const auto& [shifter, occupied] : ofSocket)
            for (const ShifterReference& each : occupied) RemoveDraggableShifterBeforeSave(each.draggableShifter);
}

void ZDEShifterDataHolder::RemoveDraggableShifterBeforeSave(ZDEDraggableShifter* item) {
    if (!item || !item->selectedSocket) return;
    item->selectedSocket->RemoveOnBeforeRecieveObject(item->draggable);
    item->Place().SetParent(item->selectedSocket->Place().Parent());
}

bool ZDEShifterDataHolder::AddDraggableShifterToListAfterLoad(ZDEDraggableShifter* item, ZDSocket* socket, int shifter,
                                                              int module) {
    if (!item || !socket || !GetIfValidShifterAndNode(shifter, module) || !IsEmptyNode(socket, shifter, module))
        return false;
    SecureDictionary(*socket, shifter).push_back({shifter, module, item});
    socket->AddToList(item->draggable);
    ZDUtilities::SetParent(*item, socket);
    Apply(*item, socket, shifter, module);
    return true;
}

// ---- questions

int ZDEShifterDataHolder::GetIndexByID(int id) const {
    auto found = std::ranges::find(shifters, id, &Shifter::uniqueID);
    return found == shifters.end() ? -1 : static_cast<int>(found - shifters.begin());
}

const ZDEShifterDataHolder::Shifter* ZDEShifterDataHolder::GetShifterByName(const std::string& name) const {
    auto found = std::ranges::find(shifters, name, &Shifter::name);
    return found == shifters.end() ? nullptr : &*found;
}

bool ZDEShifterDataHolder::IsValidShifter(int index) const { return Kit::Has(shifters, index); }

bool ZDEShifterDataHolder::GetIfValidShifterAndNode(int shifter, int module) const {
    return IsValidShifter(shifter) && Kit::Has(shifters[shifter].modules, module);
}

auto ZDEShifterDataHolder::SecureDictionary(const ZDSocket& socket, int shifter) -> std::vector<ShifterReference>& {
    return list[socket.Id()][shifter];
}

auto ZDEShifterDataHolder::Occupied(const ZDSocket* socket, int shifter) const -> const std::vector<ShifterReference>* {
    auto ofSocket = socket ? list.find(socket->Id()) : list.end();
    if (ofSocket == list.end()) return nullptr;
    auto occupied = ofSocket->second.find(shifter);
    return occupied == ofSocket->second.end() ? nullptr : &occupied->second;
}

bool ZDEShifterDataHolder::IsShifterFull(const ZDSocket* socket, int shifter) const {
    const auto* occupied = Occupied(socket, shifter);
    return occupied && occupied->size() >= shifters[shifter].modules.size();
}

bool ZDEShifterDataHolder::IsEmptyNode(const ZDSocket* socket, int shifter, int module) const {
    const auto* occupied = Occupied(socket, shifter);
    return !occupied || std::ranges::find(*occupied, module, &ShifterReference::module) == occupied->end();
}

bool ZDEShifterDataHolder::Holds(const ZDEDraggableShifter& item) const {
    const auto* occupied = Occupied(item.selectedSocket, item.inShifter);
    return occupied && std::ranges::any_of(*occupied, [&](const ShifterReference& each) {
               return each.draggableShifter.Get() == &item;
           });
}

std::vector<int> ZDEShifterDataHolder::EmptyNodes(const ZDSocket* socket, int shifter) const {
    std::vector<int> nodes;
    for (int module = 0; socket && GetIfValidShifterAndNode(shifter, module); ++module)
        if (IsEmptyNode(socket, shifter, module)) nodes.push_back(module);
    return nodes;
}

int ZDEShifterDataHolder::GetNearestEmptyNode(const ZDSocket* socket, int shifter,
                                              const ZDDraggableObject* draggable) const {
    if (!draggable) return -1;
    int nearest = -1;
    float best = std::numeric_limits<float>::max();
    for (int module : EmptyNodes(socket, shifter)) {
        Vec2 node = socket->WorldPosition() + shifters[shifter].modules[module].position;
        float distance = (node - draggable->WorldPosition()).Length();
        if (distance > best) continue;
        best = distance;
        nearest = module;
    }
    return nearest;
}

int ZDEShifterDataHolder::GetSequentialEmptyNode(const ZDSocket* socket, int shifter) {
    SequentialReorder(socket, shifter);
    std::vector<int> nodes = EmptyNodes(socket, shifter);
    return nodes.empty() ? -1 : nodes.front();
}

int ZDEShifterDataHolder::GetRandomEmptyNode(const ZDSocket* socket, int shifter) const {
    std::vector<int> nodes = EmptyNodes(socket, shifter);
    return nodes.empty() ? -1 : Kit::AnyOf(nodes);
}

// ---- coming and going

int ZDEShifterDataHolder::AddDraggableShifterToList(ZDEDraggableShifter* item, ZDSocket* socket, int shifter) {
    if (!item || !socket || !IsValidShifter(shifter)) return -1;
    int module = -1;
    switch (shifters[shifter].orderingStyle) {
    case OrderingStyle::Nearest: module = GetNearestEmptyNode(socket, shifter, item->draggable); break;
    case OrderingStyle::Sequential: module = GetSequentialEmptyNode(socket, shifter); break;
    case OrderingStyle::Random: module = GetRandomEmptyNode(socket, shifter); break;
    }
    if (module < 0) return -1;
    Apply(*item, socket, shifter, module);
    SecureDictionary(*socket, shifter).push_back({shifter, module, item});
    item->OnAddedToShifter();
    return module;
}

void ZDEShifterDataHolder::RemoveDraggableShifterFromEntireList(ZDEDraggableShifter* item) {
    if (!item) return;
    auto isItem = [&](const ShifterReference& each) { return each.draggableShifter.Id() == item->Id(); };
    for (auto& [socket, ofSocket] : list)
        for (auto entry = ofSocket.begin(); entry != ofSocket.end(); ++entry) {
            if (std::erase_if(entry->second, isItem) == 0) continue;
            int shifter = entry->first;
            if (entry->second.empty()) ofSocket.erase(entry);
            else if (shifters[shifter].orderingStyle == OrderingStyle::Sequential)
                SequentialReorder(item->selectedSocket, shifter);
            item->SetLocalRotation(0);
            item->SetScale({1, 1});
            return item->OnRemovedFromShifter();  // last, because a listener may change the registry
        }
}

void ZDEShifterDataHolder::SequentialReorder(const ZDSocket* socket, int shifter) {
    if (!Occupied(socket, shifter)) return;
    std::vector<ShifterReference>& occupied = SecureDictionary(*socket, shifter);
    std::ranges::sort(occupied, {}, &ShifterReference::module);
    for (int module = 0; module < Kit::Count(occupied); ++module) {
        Ref<ZDEDraggableShifter> item = occupied[module].draggableShifter;
        if (std::exchange(occupied[module].module, module) == module || !item) continue;
        item->inModule = module;
        Apply(*item, item->selectedSocket, shifter, module);
    }
}

void ZDEShifterDataHolder::Apply(ZDEDraggableShifter& item, ZDSocket* socket, int shifter, int module) const {
    if (item.draggable) shifters[shifter].modules[module].Apply(item, shifters[shifter], socket);
}

void ZDEShifterDataHolder::UpdateDraggableShifter(ZDEDraggableShifter* item) const {
    if (item && item->draggable && GetIfValidShifterAndNode(item->inShifter, item->inModule))
        shifters[item->inShifter].modules[item->inModule].Update(*item, item->selectedSocket);
}

void Describe(TypeBuilder<OrderingStyle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShifterDataHolder+Shifter+OrderingStyle");
    type.Choice("Nearest", OrderingStyle::Nearest);
    type.Choice("Sequential", OrderingStyle::Sequential);
    type.Choice("Random", OrderingStyle::Random);
}
template struct Registered<OrderingStyle>;

void ZDEShifterDataHolder::ShifterSocketData::Describe(TypeBuilder<ShifterSocketData>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShifterDataHolder+ShifterSocketData");
    type.Field("tag", &ShifterSocketData::tag);
    type.Field("discard", &ShifterSocketData::discard);
}
template struct Registered<ZDEShifterDataHolder::ShifterSocketData>;

void ZDEShifterDataHolder::ShifterModule::Describe(TypeBuilder<ShifterModule>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShifterDataHolder+ShifterModule");
    type.Field("position", &ShifterModule::position);
    type.Field("rotation", &ShifterModule::rotation);
    type.Field("scale", &ShifterModule::scale);
    type.Field("flip", &ShifterModule::flip);
    type.Field("disableSockets", &ShifterModule::disableSockets);
}
template struct Registered<ZDEShifterDataHolder::ShifterModule>;

void ZDEShifterDataHolder::Shifter::Describe(TypeBuilder<Shifter>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShifterDataHolder+Shifter");
    type.Field("uniqueID", &Shifter::uniqueID);
    type.Field("name", &Shifter::name);
    type.Field("orderingStyle", &Shifter::orderingStyle);
    type.Field("keepInSocket", &Shifter::keepInSocket);
    type.Field("socketTag", &Shifter::socketTag);
    type.Field("modules", &Shifter::modules);
}
template struct Registered<ZDEShifterDataHolder::Shifter>;

void ZDEShifterDataHolder::Describe(TypeBuilder<ZDEShifterDataHolder>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShifterDataHolder");
    type.Base<Asset, IManager>();
    type.NeverSaved();
    type.Field("maxID", &ZDEShifterDataHolder::maxID);
    type.Field("shifters", &ZDEShifterDataHolder::shifters);
}
template struct Registered<ZDEShifterDataHolder>;
