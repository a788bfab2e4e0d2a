#pragma once
#include "game/saving/statics/StaticSaverBase.h"

/// Remembers how each `IFixture` below its object was left. It goes by their paths.
class FixturesSaver : public StaticSaverBase {
protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    template <class F> void EachFixture(F act);

    static void Describe(TypeBuilder<FixturesSaver>& type);
    friend TypeAccess;
};
