#pragma once
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/serialization/field/CustomSerializerProvider.h"

// Variables of state machines that point at objects. What they point at may stand in another room, so those whose
// name begins with "R_" are stored with the number of its `ZDIdentifier`, and bound once that is loaded. Those for whom
// somebody may come later in the same load go on waiting.

class FsmObjectSerialization {
public:
    static std::shared_ptr<DataSerializer> Make(const DataTypesDatabase& dataTypes);
    static void AssignAllComponents(const IdentifierDictionary& identifiers, bool mayComeLater = false);
};

class FsmSceneObjectSerialization {
public:
    static std::shared_ptr<DataSerializer> Make(const DataTypesDatabase& dataTypes);
    static void AssignAllSceneObjects(const IdentifierDictionary& identifiers, bool mayComeLater = false);
};
