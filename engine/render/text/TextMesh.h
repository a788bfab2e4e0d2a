#pragma once
#include <string>
#include "engine/core/math/Color.h"
#include "engine/render/Renderer.h"
#include "engine/render/text/TextLayout.h"

namespace engine {

/// Which point of the text lies at the object's place.
enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

/// A text that stands in the room. One em is `fontSize` × `characterSize` / 100 units.
class TextMesh : public Renderer {
public:
    std::string text;
    float offsetZ = 0, characterSize = 1, lineSpacing = 1;
    TextAnchor anchor = TextAnchor::UpperLeft;
    TextAlignment alignment = TextAlignment::Left;
    float tabSize = 0;  // stored only, like style and marks
    int fontSize = 64;
    int fontStyle = 0;
    bool richText = false;
    Ref<Font> font;
    Color color{1, 1, 1, 1};

protected:
    void Draw(Batch& batch) const override;

private:
    static void Describe(TypeBuilder<TextMesh>& type);
    friend TypeAccess;
};

}
