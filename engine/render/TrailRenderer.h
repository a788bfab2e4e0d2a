#pragma once
#include "engine/render/LineRenderer.h"

namespace engine {

/// A line through the places where its object was lately. Its start is the object, its end the oldest place.
class TrailRenderer : public LineRenderer {
public:
    float seconds = 0.5f;  // how long a place stays in it

    void Clear();  // after a jump that shall leave no streak

    ~TrailRenderer() override;
    static void AdvanceAll();  // one step

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Advance();

    static void Describe(TypeBuilder<TrailRenderer>& type);
    friend TypeAccess;
};

}
