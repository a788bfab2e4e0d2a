// The content check of identifiers and of what refers to them.
#include <algorithm>
#include <set>
#include "engine/content/ContentCheck.h"
#include "engine/core/Type.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDShareItem.h"

namespace {
std::set<int32_t> carriedNumbers;
std::vector<std::pair<int32_t, JsonValue>> soughtNumbers;

Sprite* FirstPictureOf(const Component& component) {
    Ref<SpriteRenderer> renderer = component.Owner().Below<SpriteRenderer>(Inactive::Include);
    return renderer ? renderer->sprite.Get() : nullptr;
}

/// Copies of one kind may share a number: they have it from one blueprint, or are named or drawn alike.
bool AreOneKind(const ZDIdentifier& a, const ZDIdentifier& b, const ContentCheck& check) {
    const JsonValue &ofA = check.Written(a, "ID"), &ofB = check.Written(b, "ID");
    auto *nameA = ofA.As<std::string>(), *nameB = ofB.As<std::string>();
    bool meetByChance = nameA && nameB && (*nameA != *nameB || nameA->starts_with('@'));
    return !meetByChance && (ofA.serial == ofB.serial || a.Owner().name == b.Owner().name ||
                             (FirstPictureOf(a) && FirstPictureOf(a) == FirstPictureOf(b)));
}

void CheckIdentifier(ZDIdentifier& identifier, ContentCheck& check) {
    if (identifier.ID == 0 || carriedNumbers.insert(identifier.ID).second) return;
    std::vector<ZDIdentifier*> all = check.All<ZDIdentifier>();
    ZDIdentifier* first = *std::ranges::find(all, identifier.ID, &ZDIdentifier::ID);
    if (ZDShareItem::Travels(first->Owner()) && ZDShareItem::Travels(identifier.Owner())) return;  // its check tells
    if (first != &identifier && !AreOneKind(*first, identifier, check))
        check.Report(identifier, "ID", "this is the identifier of another kind, " + check.PathOf(first->Owner()));
}

template <class Holder> void NoteSoughtNumber(Holder& holder, ContentCheck& check) {
    if (holder.ObjectID != 0) soughtNumbers.emplace_back(holder.ObjectID, check.CurrentPlace());
}

template <class Reference> void CheckSavedReference(Reference& reference, ContentCheck& check) {
    NoteSoughtNumber(reference, check);
    if (reference.ObjectID == 0) return;
    if (std::ranges::count(check.All<ZDIdentifier>(), reference.ObjectID, &ZDIdentifier::ID) > 1)
        check.Report(check.CurrentPlace(), "several objects have this identifier: give the one a name of its own");
}

void CheckSavedComponent(RComponent& reference, ContentCheck& check) {
    CheckSavedReference(reference, check);
    if (reference.ObjectID == 0) return;
    const Type* type = reference.TargetType();
    if (!type) return check.Report(check.CurrentPlace(), "_typeId must be the full name of a component class");
    for (ZDIdentifier* identifier : check.All<ZDIdentifier>())
        if (identifier->ID == reference.ObjectID &&
            std::ranges::none_of(identifier->Owner().Components(), [&](auto* each) { return TypeOf(*each).Is(*type); }))
            check.Report(check.CurrentPlace(), identifier->Owner().name + " has no " + std::string(type->Name()));
}

void CheckSoughtNumbers(ContentCheck& check) {
    for (auto& [number, place] : soughtNumbers)
        if (!carriedNumbers.contains(number)) check.Report(place, "nothing has this identifier");
}

const bool areIdentifiersChecked =
    ContentCheck::Add<ZDIdentifier>(CheckIdentifier) && ContentCheck::Add<ZDIdentifierHolder>(NoteSoughtNumber) &&
    ContentCheck::Add<RSceneObject>(CheckSavedReference) && ContentCheck::Add<RComponent>(CheckSavedComponent) &&
    ContentCheck::AddAtEnd(CheckSoughtNumbers);
}
