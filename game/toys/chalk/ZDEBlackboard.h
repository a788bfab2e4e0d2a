#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/render/fwd.h"
#include "engine/ui/fwd.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEChalk;

/// A finger draws on it with the chalk, or wipes it with the sponge, that it brings along; an empty one takes what was
/// chosen last. The drawing lives only in a texture and is never saved, so the board and its tools stand among a room's
/// fixed things.
/// The picture, the clickable's box and this object share their middle, and one unit of the picture is one of the
/// world.
class ZDEBlackboard : public ZDInteractive {
public:
    struct Chalk {
        Ref<ZDEChalk> obj;
        Color color{1, 1, 1, 1};  // a sponge paints too: black
        float scale = 0.002f;     // half the width of a stroke, as a share of the board's height
        bool isSponge = false;
        Vec3 ogPos;  // where it rests in its parent
        static void Describe(TypeBuilder<Chalk>& type);
    };

    Ref<TexturePicture> board;
    Chalk mainChalk;
    Ref<Material> drawMaterial;
    int chalkOrder = 31;
    Ref<AudioClip> drawingSound, deleteSound;
    bool isDrawing = false;
    int texwidth = 300, texheight = 200;

    /// The two ends count in world units from the board's lower left corner. `smooth` adds a soft edge.
    void DrawLine(bool smooth, Vec2 localStart, Vec2 localEnd, float scale, Color drawcol);
    Routine YGoBack(Chalk chalk);
    void Choose(const Chalk& tool);
    void Begin(const Chalk& tool, Object* sender, Vec2 position);  // a stroke, which ends with OnPointerUp
    bool Covers(Vec2 position) const;
    bool IsInUse(const ZDEChalk& tool) const;  // some finger draws with it
    static void TakeInHand(ZDEChalk& tool);    // ends its own moves

    // The last two are also called for a finger that brings a tool from the ledge.
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    static constexpr Vec2 compVect{-1, -1};  // in `oldPos`: the stroke has no point yet

    // One for each finger on the board: with a single one, two fingers would be joined by a zigzag.
    struct Stroke {
        Chalk tool;
        Ref<Object> sender;  // what the finger went down on: the board or the tool
        Vec2 finger;         // where it was last seen, in the world
        Vec2 oldPos = compVect;
    };

    Kit::Voice acDraw, acDelete;
    std::vector<Stroke> strokes;
    Ref<ZDClickableObject> click;
    Ref<BoxCollider> box;
    Ref<RenderTarget> texture;
    float width = 0, height = 0;
    float minbordx = 0, minbordy = 0, maxbordx = 0, maxbordy = 0;

    std::vector<Stroke>::iterator StrokeOf(Object* sender, Vec2 finger);

    static void Describe(TypeBuilder<ZDEBlackboard>& type);
    friend TypeAccess;
};
