#pragma once
#include <memory>
#include <string>
#include <vector>
#include "game/core/Engine.h"

/// Which of an option's values this installation was shown.
struct ABCustomization {
    std::string Name;    // of the option
    std::string Option;  // the value
    int32_t OptionIndex = 0;
    bool IsMainAB = false;  // the choice that analytics events report
};

/// The same, with the path of the element that showed it.
struct FullABCustomization {
    std::string Path, Key, Value;
    int32_t ValueIndex = 0;
    bool IsMainAB = false;

    static void Describe(TypeBuilder<FullABCustomization>& type);
};

/// Tells analytics which element showed a game, and with which choices. An element within a banner is its child.
struct Customizer {
    std::string Name;
    std::vector<ABCustomization> Customizations;
    std::shared_ptr<const Customizer> Children;

    explicit Customizer(std::string name) : Name(std::move(name)) {}
    Customizer(std::string name, Customizer child);

    std::string FullPath() const;  // "verticalbanner.element"
    std::vector<FullABCustomization> GetFullCustomizations(const std::string& parent = "") const;
};
