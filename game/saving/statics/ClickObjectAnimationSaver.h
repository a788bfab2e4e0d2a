#pragma once
#include "game/saving/statics/StaticSaverBase.h"

/// Remembers the frame and the direction of the click animation on its object: an open drawer stays open.
class ClickObjectAnimationSaver : public StaticSaverBase {
protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    static void Describe(TypeBuilder<ClickObjectAnimationSaver>& type);
    friend TypeAccess;
};
