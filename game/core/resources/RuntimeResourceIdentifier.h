#pragma once
#include <string>
#include "game/core/Engine.h"

/// Names an asset of the resource pack.
class RuntimeResourceIdentifier {
public:
    std::string ResourceUniqueIdentifier;

    bool HaveData() const { return !ResourceUniqueIdentifier.empty(); }
    const Type* ResourceType() const;  // null when no such type is known
    void SetResourceType(const Type* type);
    bool operator==(const RuntimeResourceIdentifier&) const = default;

    static void Describe(TypeBuilder<RuntimeResourceIdentifier>& type);

private:
    std::string _assemblyQualifiedType;  // saved
};
