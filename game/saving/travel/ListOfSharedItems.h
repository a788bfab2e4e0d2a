#pragma once
#include <functional>
#include <span>
#include "game/core/sharing/ZDShareItem.h"

class TodaysNumbers;

/// Identities of share items, sorted by their keys. One that was read from a file is so once it is renewed.
class ListOfSharedItems {
public:
    using Filter = std::function<bool(const ShareInformation&)>;

    ListOfSharedItems() = default;
    explicit ListOfSharedItems(const ZDShareItem::List& items);  // of those that are present

    size_t Count() const { return _datas.size(); }
    bool IsEmpty() const { return _datas.empty(); }
    const ShareInformation& operator[](size_t index) const { return _datas.at(index); }

    void Add(const ShareInformation& identity) { AddRange({&identity, 1}); }
    void Add(const ListOfSharedItems& other) { AddRange(other._datas); }
    void AddRange(std::span<const ShareInformation> identities);
    bool RemoveIf(const Filter& shouldDelete);  // whether there was one
    void Renew(const TodaysNumbers& numbers);

    bool ContainsBlueprint(const ShareInformation& identity) const;

    static void Describe(TypeBuilder<ListOfSharedItems>& type);

private:
    std::vector<ShareInformation> _datas;

    void Sort();
};
