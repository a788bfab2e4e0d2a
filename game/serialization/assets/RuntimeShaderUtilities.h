#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

struct ShaderData {
    enum PropertyType : uint8_t { Colour, Vector, Float, Range, Picture };

    std::string ShaderName;
    std::vector<int32_t> Propertys;       // numbered as by `Material::Property`
    std::vector<uint8_t> PropertysTypes;  // one for each
};

/// The designers' table of which values a material of each shader takes into a save.
class RuntimeShaderUtilities : public Asset {
public:
    std::vector<ShaderData> ShaderDatas;

    static void Setup();  // reads the table; the first question does so by itself
    static const ShaderData* GetData(const std::string& shader);  // null when it is not listed

private:
    static void Describe(TypeBuilder<RuntimeShaderUtilities>& type);
    friend TypeAccess;
};
