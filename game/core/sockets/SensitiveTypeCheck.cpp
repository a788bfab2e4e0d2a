// The content check of socket and hover tags. The catalogue lists only those that code knows, and a thing may name a
// socket that is not built yet. So a tag counts as misspelt when one that code knows is a slip of the finger away; or
// when only things or only sockets have it, and the other side has such a neighbour.
#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include "engine/content/ContentCheck.h"
#include "engine/core/Type.h"
#include "engine/scene/Assets.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/core/sockets/ZDTagsDefinitions.h"

namespace {
using TagPlaces = std::map<std::string, JsonValue>;  // where each tag was first seen
TagPlaces tagsOfThings, tagsOfSockets;

/// Alike but for case, or for one letter that is wrong, missing, added or swapped with its neighbour.
bool IsSlipApart(std::string a, std::string b) {
    for (std::string* text : {&a, &b})
        for (char& letter : *text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    while (!a.empty() && !b.empty() && a.back() == b.back()) {
        a.pop_back();
        b.pop_back();
    }
    auto [restA, restB] = std::ranges::mismatch(a, b);
    a.erase(a.begin(), restA);
    b.erase(b.begin(), restB);
    if ((a + b).find_first_of("0123456789") != a.npos) return false;  // numbered tags are meant to be alike
    return (a.size() <= 1 && b.size() <= 1) || (a.size() == 2 && b == std::string{a[1], a[0]});
}

/// The types that code knows.
struct Catalogue {
    std::set<std::string> tags, closedCategories;

    Catalogue() {
        const auto asset = Assets::Load<ZDTagsDefinitions>("TagCatalogue");
        for (const auto& categories : {asset->categories, asset->GetDefault()})
            for (const TagCategory& category : categories) {
                if (!category.editable) closedCategories.insert(category.name);
                for (const SensitiveType& type : category.socketTypes) tags.insert(category.name + "\\" + type.name);
            }
    }
};

void CheckTag(SensitiveType& tag, ContentCheck& check) {
    static const Catalogue known;
    if (tag.name.empty()) return;
    if (!known.tags.contains(tag.name)) {
        if (known.closedCategories.contains(tag.name.substr(0, tag.name.find('\\'))))
            return check.Report(check.CurrentPlace(), "there is no built-in tag " + tag.name);
        for (const std::string& other : known.tags)
            if (IsSlipApart(tag.name, other))
                return check.Report(check.CurrentPlace(), "there is no tag " + tag.name + "; code knows " + other);
    }
    bool isOfThing = dynamic_cast<ZDDraggableObject*>(&check.Current());
    (isOfThing ? tagsOfThings : tagsOfSockets).try_emplace(tag.name, check.CurrentPlace());
}

void CheckTagSpelling(ContentCheck& check) {
    for (auto& [tag, place] : tagsOfThings)
        for (auto& [other, otherPlace] : tagsOfSockets) {
            if (!IsSlipApart(tag, other)) continue;
            if (!tagsOfSockets.contains(tag))
                check.Report(place, "no socket or region has the tag " + tag + "; one has " + other);
            else if (!tagsOfThings.contains(other))
                check.Report(otherPlace, "no thing has the tag " + other + "; one has " + tag);
        }
}

const bool areTagsChecked = ContentCheck::Add<SensitiveType>(CheckTag) && ContentCheck::AddAtEnd(CheckTagSpelling);
}
