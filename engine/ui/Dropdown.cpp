#include "engine/ui/Dropdown.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"

namespace engine {

static Ref<Dropdown> openDropdown;

void Dropdown::Wake() {
    if (list) list->SetActive(false);
    Show();
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    value = std::clamp(value, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    Show();
}

void Dropdown::SetValue(int place) {
    place = std::clamp(place, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    if (place == value) return;
    value = place;
    Show();
    if (Owner().InScene()) OnValueChanged.Raise(value);
}

void Dropdown::Show() {
    if (label) label->text = options.empty() ? "" : options[value];
}

void Dropdown::PointerClick(const PointerEvent&) {
    if (!interactable) return;
    if (openDropdown == this) Close();
    else Open();
}

void Dropdown::Open() {
    if (!list || !entry) return;
    Close();
    openDropdown = this;
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        SceneObject& copy = Copy(*entry, &entry->Place().Parent()->Owner());
        entries.emplace_back(&copy);
        if (Ref<Label> text = copy.Below<Label>(Inactive::Include)) text->text = options[i];
        auto& choice = copy.Add<DropdownEntry>();
        choice.dropdown = this;
        choice.place = i;
        copy.SetActive(true);
    }
    list->SetActive(true);
}

void Dropdown::Close() {
    if (openDropdown == this) openDropdown = nullptr;
    for (const Ref<SceneObject>& each : std::exchange(entries, {}))
        if (each) {
            each->SetActive(false);
            Destroy(each);
        }
    if (list) list->SetActive(false);
}

void Dropdown::PressedOn(const SceneObject* element) {
    if (!openDropdown) return;
    auto isIn = [&](const SceneObject* whole) { return element && whole && element->Place().IsPartOf(whole->Place()); };
    if (!isIn(&openDropdown->Owner()) && !isIn(openDropdown->list.Get())) openDropdown->Close();
}

void DropdownEntry::PointerClick(const PointerEvent&) {
    if (!dropdown) return;
    Ref<Dropdown> chosen = dropdown;
    chosen->Close();
    chosen->SetValue(place);
}

void Dropdown::Describe(TypeBuilder<Dropdown>& type) {
    type.Name("Engine", "Dropdown");
    type.Base<Widget>();
    type.Property("options", &Dropdown::Options, &Dropdown::SetOptions);
    type.Property("value", &Dropdown::Value, &Dropdown::SetValue);
    type.Field("label", &Dropdown::label);
    type.Field("list", &Dropdown::list);
    type.Field("entry", &Dropdown::entry);
    type.Event("OnValueChanged", &Dropdown::OnValueChanged);
}

void DropdownEntry::Describe(TypeBuilder<DropdownEntry>& type) {
    type.Name("Engine", "DropdownEntry");
    type.Base<Component>();
}

}

template struct Registered<engine::Dropdown>;
template struct Registered<engine::DropdownEntry>;
