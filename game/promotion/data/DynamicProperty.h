#pragma once
#include <string>
#include <vector>
#include "engine/core/IWriteHooks.h"
#include "game/core/Engine.h"

/// One option of a promotion record. The kinds below differ in their value.
struct DynamicProperty {
    std::string Key;

    virtual ~DynamicProperty() = default;
    static void Describe(TypeBuilder<DynamicProperty>& type);
};

struct StringDynamicProperty : DynamicProperty {
    std::string Value;

    static void Describe(TypeBuilder<StringDynamicProperty>& type);
};

struct BooleanDynamicProperty : DynamicProperty {
    bool Value = false;

    static void Describe(TypeBuilder<BooleanDynamicProperty>& type);
};

struct TextureAssetDynamicProperty : DynamicProperty {
    std::string Value;  // the content key of a picture

    static void Describe(TypeBuilder<TextureAssetDynamicProperty>& type);
};

/// An option with several weighted values, of which each installation always gets the same one.
struct ABPropertyBase : DynamicProperty, IWriteHooks {
    /// From 0 to below 1; makes the choices of two options independent. A record without one chooses anew at each load.
    double Offset = RandomOffset();

    void BeforeWrite() override;
    static void Describe(TypeBuilder<ABPropertyBase>& type);

private:
    static double RandomOffset();
};

struct ABStringDynamicProperty : ABPropertyBase {
    struct Entry {
        int32_t Weight = 0;
        std::string Value;

        static void Describe(TypeBuilder<Entry>& type);
    };
    std::vector<Entry> Values;

    static void Describe(TypeBuilder<ABStringDynamicProperty>& type);
};

struct ABBooleanDynamicProperty : ABPropertyBase {
    struct Entry {
        int32_t Weight = 0;
        bool Value = false;

        static void Describe(TypeBuilder<Entry>& type);
    };
    std::vector<Entry> Values;

    static void Describe(TypeBuilder<ABBooleanDynamicProperty>& type);
};

struct ABTextureAssetDynamicProperty : ABPropertyBase {
    struct Entry {
        int32_t Weight = 0;
        std::string Value;  // the content key of a picture

        static void Describe(TypeBuilder<Entry>& type);
    };
    std::vector<Entry> Values;

    /// For the installation whose `CrossPromoUtils::ABIdentifier` is `percent`. Null when there are no values.
    const Entry* GetEntry(double percent, int& index) const;

    static void Describe(TypeBuilder<ABTextureAssetDynamicProperty>& type);
};
