#include "game/promotion/events/Customizer.h"
#include "engine/core/TypeBuilder.h"

Customizer::Customizer(std::string name, Customizer child)
    : Name(std::move(name)), Children(std::make_shared<Customizer>(std::move(child))) {}

std::string Customizer::FullPath() const { return Children ? Name + "." + Children->FullPath() : Name; }

std::vector<FullABCustomization> Customizer::GetFullCustomizations(const std::string& parent) const {
    const std::string path = parent.empty() ? Name : parent + "." + Name;
    std::vector<FullABCustomization> all;
    for (const ABCustomization& choice : Customizations)
        all.push_back({path, choice.Name, choice.Option, choice.OptionIndex, choice.IsMainAB});
    if (Children)
        for (FullABCustomization& choice : Children->GetFullCustomizations(path)) all.push_back(std::move(choice));
    return all;
}

void FullABCustomization::Describe(TypeBuilder<FullABCustomization>& type) {
    type.Name("Game", "CrossPromo.FullABCustomization");
    type.Field("Path", &FullABCustomization::Path);
    type.Field("Key", &FullABCustomization::Key);
    type.Field("Value", &FullABCustomization::Value);
    type.Field("ValueIndex", &FullABCustomization::ValueIndex);
    type.Field("IsMainAB", &FullABCustomization::IsMainAB);
}
template struct Registered<FullABCustomization>;
