#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/fwd.h"

namespace engine {

/// Keeps its rectangle's height in step with the width.
class AspectFitter : public Component {
public:
    float Ratio() const { return ratio; }  // width : height
    void SetRatio(float value);

protected:
    void Wake() override;

private:
    float ratio = 1;

    void Fit();

    static void Describe(TypeBuilder<AspectFitter>& type);
    friend TypeAccess;
};

}
