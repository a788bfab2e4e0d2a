#pragma once
#include <string>
#include "game/core/Engine.h"

/// The kinds of socket on every doll, category "Default".
enum class DefaultSocketTags : int32_t {
    CharSitArea,
    CharStandArea,
    CharSleepAreaLeft,
    CharSleepAreaRight,
    CharLeftHand,
    CharRightHand,
    CharShoes,
    CharHat,
    CharOutfit,
    CharNeck,
    CharMask,
    CharGlasses,
    CharWig,
    CharAccessory,
    CharGloveRight,
    CharGloveLeft
};

/// The kinds of hover region on every doll, category "DefaultHover".
enum class DefaultHoverTags : int32_t { Character, CharMouth };

/// The kind of a socket or hover region, named by category and name: "Default\\CharLeftHand".
/// Two types are the same when their names are, letter for letter.
struct SensitiveType {
    std::string name;

    bool operator==(const SensitiveType&) const = default;
    const std::string& ToString() const { return name; }
    bool IsEqual(DefaultSocketTags tag) const;
    bool IsEqual(DefaultHoverTags tag) const;
    void ToDefault(DefaultSocketTags tag);
    void ToDefault(DefaultHoverTags tag);

    static void Describe(TypeBuilder<SensitiveType>& type);
};
