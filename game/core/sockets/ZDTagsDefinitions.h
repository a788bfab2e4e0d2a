#pragma once
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/sockets/SensitiveType.h"

/// Types of one category; here they carry their bare names.
struct TagCategory {
    enum class Type : int32_t { Socket = 0, Hover = 1 };

    bool editable = true;
    std::string name;
    std::vector<SensitiveType> socketTypes;
    Type type = Type::Socket;

    static void Describe(TypeBuilder<TagCategory>& type);
};

/// The catalogue of socket and hover types from which designers choose.
class ZDTagsDefinitions : public Asset {
public:
    using SensitiveType = ::SensitiveType;
    using TagCategory = ::TagCategory;
    using DefaultSocketTags = ::DefaultSocketTags;
    using DefaultHoverTags = ::DefaultHoverTags;

    static constexpr const char* defaultSocketName = "Default";
    static constexpr const char* defaultHoverName = "DefaultHover";

    std::vector<TagCategory> categories;

    std::vector<TagCategory> GetDefault() const;  // the built-in categories that are missing
    void UpdateDefault();                         // adds them, but only when "Default" is missing

private:
    static void Describe(TypeBuilder<ZDTagsDefinitions>& type);
    friend TypeAccess;
};
