#pragma once
#include "game/saving/statics/StaticSaverBase.h"

class DataSerializer;

/// Remembers the described fields of one behaviour, except its references to objects.
class ZDComponentSaver : public StaticSaverBase {
public:
    Ref<Component> component;

    static USerializer& CustomSerializer();                                  // knows no references
    static const DataSerializer* GetSerializationMethods(const Type& type);  // null: no component that can be made

protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    static void Describe(TypeBuilder<ZDComponentSaver>& type);
    friend TypeAccess;
};
