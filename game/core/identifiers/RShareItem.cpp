#include "game/core/identifiers/RShareItem.h"
#include <unordered_map>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDShareItem.h"

namespace {
std::vector<RShareItem*>& LiveShareReferences() {
    static std::vector<RShareItem*> all;
    return all;
}

int32_t ShareNumber(const ZDShareItem& item) { return item.shareInformations.Key(); }
}

RShareItem::RShareItem() { LiveShareReferences().push_back(this); }

RShareItem::RShareItem(const RShareItem& other) : ShareItemId(other.ShareItemId), _shareItem(other._shareItem) {
    LiveShareReferences().push_back(this);
}

RShareItem::~RShareItem() { std::erase(LiveShareReferences(), this); }

Ref<ZDShareItem> RShareItem::Target() const { return _shareItem; }

void RShareItem::SetTarget(ZDShareItem* shareItem) {
    _shareItem = shareItem;
    if (shareItem) ShareItemId = ShareNumber(*shareItem);
}

bool RShareItem::IsAssigned() const { return _shareItem; }

void RShareItem::AssignAll(const std::vector<Ref<ZDShareItem>>& shareItems) {
    std::unordered_map<int32_t, Ref<ZDShareItem>> byNumber;
    byNumber.reserve(shareItems.size());
    for (const Ref<ZDShareItem>& item : shareItems)
        if (ZDShareItem::IsPresent(item) && item->Owner().Get<ZDIdentifier>()) byNumber[ShareNumber(*item)] = item;
    for (RShareItem* reference : LiveShareReferences())
        if (auto found = byNumber.find(reference->ShareItemId); found != byNumber.end())
            reference->_shareItem = found->second;
}

void RShareItem::Describe(TypeBuilder<RShareItem>& type) {
    type.Name("Game", "Zandrel.Core.RShareItem");
    type.Field("ShareItemId", &RShareItem::ShareItemId);
}
template struct Registered<RShareItem>;
