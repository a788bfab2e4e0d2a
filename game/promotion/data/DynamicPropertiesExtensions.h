#pragma once
#include <algorithm>
#include <string_view>
#include "engine/core/Random.h"
#include "game/promotion/data/HaveDynamicProperties.h"

/// Reading the options of a record, and ordering games by them.
namespace DynamicPropertiesExtensions {

/// The first option of that kind and key; null when there is none.
template <class T = DynamicProperty>
const T* TryGetProperty(const IDynamicProperties& properties, std::string_view search) {
    for (const DynamicProperty* option : properties.GetOptions())
        if (auto* found = dynamic_cast<const T*>(option); found && found->Key == search) return found;
    return nullptr;
}

inline bool IsOn(const IDynamicProperties& properties, std::string_view key, bool whenAbsent = false) {
    auto* option = TryGetProperty<BooleanDynamicProperty>(properties, key);
    return option ? option->Value : whenAbsent;
}

inline std::string TextOr(const IDynamicProperties& properties, std::string_view key, const char* whenAbsent) {
    auto* option = TryGetProperty<StringDynamicProperty>(properties, key);
    return option ? option->Value : whenAbsent;
}

/// If the option is on, swaps the marked items to the front. They keep their order, the others do not.
template <class T, class Predicate>
void CheckOrder(const IDynamicProperties& properties, std::vector<T>& items, std::string_view orderProperty,
                Predicate shouldBeFirst) {
    if (!IsOn(properties, orderProperty)) return;
    for (auto item = items.begin(); item != items.end(); ++item) {
        auto marked = std::find_if(item, items.end(), shouldBeFirst);
        if (marked != item && marked != items.end()) std::iter_swap(item, marked);
    }
}

template <class T> void Randomize(std::vector<T>& items) {
    for (T& item : items) std::swap(item, items[Chance().Below(0, static_cast<int>(items.size()))]);
}

template <class T>
void CheckRandomize(const IDynamicProperties& properties, std::vector<T>& items, std::string_view propertyKey) {
    if (IsOn(properties, propertyKey)) Randomize(items);
}

}
