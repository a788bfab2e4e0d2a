#pragma once
#include "game/saving/statics/StaticSaverBase.h"

/// Remembers where its object stands, how large it is and how it is turned.
class TransformSaver : public StaticSaverBase {
protected:
    void Save(USerializer& serializer, SerializerOutput& output) override;
    void Load(USerializer& serializer, SerializerInput& input) override;

private:
    static void Describe(TypeBuilder<TransformSaver>& type);
    friend TypeAccess;
};
