#pragma once
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/serialization/field/CustomSerializerProvider.h"

// Variables of state machines that point at objects. What they point at may stand in another room, so those whose
// name begins with "R_" are stored with the number of its `ZDIdentifier`, and bound once all rooms are loaded.

class FsmObjectSerialization {
public:
    static std::shared_ptr<DataSerializer> Make(const DataTypesDatabase& dataTypes);
    static void AssignAllComponents(const IdentifierDictionary& identifiers);
};

class FsmSceneObjectSerialization {
public:
    static std::shared_ptr<DataSerializer> Make(const DataTypesDatabase& dataTypes);
    static void AssignAllSceneObjects(const IdentifierDictionary& identifiers);
};
