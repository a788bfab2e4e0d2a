#include "game/saving/travel/ListOfSharedItems.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/saving/folder/TodaysNumbers.h"

ListOfSharedItems::ListOfSharedItems(const ZDShareItem::List& items) {
    _datas.reserve(items.size());
    for (const Ref<ZDShareItem>& item : items)
        if (ZDShareItem::IsPresent(item)) _datas.push_back(item->shareInformations);
    Sort();
}

void ListOfSharedItems::Sort() { std::ranges::stable_sort(_datas, {}, &ShareInformation::Key); }

void ListOfSharedItems::AddRange(std::span<const ShareInformation> identities) {
    _datas.insert(_datas.end(), identities.begin(), identities.end());
    Sort();
}

bool ListOfSharedItems::RemoveIf(const Filter& shouldDelete) { return std::erase_if(_datas, shouldDelete) > 0; }

void ListOfSharedItems::Renew(const TodaysNumbers& numbers) {
    for (ShareInformation& identity : _datas) numbers.Renew(identity);
    Sort();
}

// Equal identities have equal keys, but objects of different games may share one.
bool ListOfSharedItems::ContainsBlueprint(const ShareInformation& identity) const {
    auto candidates = std::ranges::equal_range(_datas, identity.Key(), {}, &ShareInformation::Key);
    return std::ranges::find(candidates, identity) != candidates.end();
}

void ListOfSharedItems::Describe(TypeBuilder<ListOfSharedItems>& type) {
    type.Name("Game", "Zandrel.Core.ZDSharing+ListOfSharedItems");
    type.Field("_datas", &ListOfSharedItems::_datas);
}
template struct Registered<ListOfSharedItems>;
