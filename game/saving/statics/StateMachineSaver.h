#pragma once
#include "game/saving/statics/StaticSaverBase.h"

/// Remembers the state of the machine on its object, and its variables of the chosen kinds.
class StateMachineSaver : public StaticSaverBase {
public:
    bool saveState = false;
    bool saveInt = false, saveBool = false, saveFloat = false, saveString = false;
    bool saveVector2 = false, saveVector3 = false, saveColor = false;

protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    static void Describe(TypeBuilder<StateMachineSaver>& type);
    friend TypeAccess;
};
