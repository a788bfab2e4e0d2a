#pragma once
#include "engine/core/math/Color.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDSocket;

/// A place under running water: a glass or bowl in its socket fills for as long as the water runs.
class GlassFiller : public ZDBehaviour {
public:
    RSceneObject tap;  // has the water among its children; none: it never stops
    Color color;

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    Routine YFill();
    bool Runs() const;

    static void Describe(TypeBuilder<GlassFiller>& type);
    friend TypeAccess;
};
