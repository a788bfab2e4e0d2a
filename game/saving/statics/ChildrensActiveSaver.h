#pragma once
#include "game/saving/statics/StaticSaverBase.h"

/// Remembers which objects are switched on: its own and those below it, as far as they have an identifier.
class ChildrensActiveSaver : public StaticSaverBase {
protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    static void Describe(TypeBuilder<ChildrensActiveSaver>& type);
    friend TypeAccess;
};
