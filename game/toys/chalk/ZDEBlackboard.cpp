#include "game/toys/chalk/ZDEBlackboard.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/toys/chalk/ZDEChalk.h"

namespace {
constexpr const char* ChalkBack = "chalk_back";
constexpr float WritingAngle = 30;
constexpr Rect WholeBoard{0, 0, 1, 1};
}

void ZDEBlackboard::Wake() {
    ZDInteractive::Wake();
    texture = RenderTarget::Create(texwidth, texheight);
    texture->name = "blackboard";
    Painter(*texture, WholeBoard).Clear({0, 0, 0, 1});
    board->texture = texture;

    Ref<UIRectangle> area = board->Owner().Get<UIRectangle>();
    width = area->OwnRect().width;
    height = area->OwnRect().height;
    Vec3 middle = board->Place().WorldPosition();
    Vec2 half = area->SizeDelta() * 0.5f;
    minbordx = middle.x - half.x;
    maxbordx = middle.x + half.x;
    minbordy = middle.y - half.y;
    maxbordy = middle.y + half.y;

    FillFromCildren(click);
    click->takesEachFinger = true;
    click->Fill(box);
}

void ZDEBlackboard::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    Destroy(texture);
}

// The hooks do not say which finger calls, so of those on the same thing it is the one that was nearest.
std::vector<ZDEBlackboard::Stroke>::iterator ZDEBlackboard::StrokeOf(Object* sender, Vec2 finger) {
    if (strokes.empty()) Begin(mainChalk, sender, finger);
    return std::ranges::min_element(strokes, {}, [&](const Stroke& each) {
        return std::pair(each.sender.Get() != sender, (each.finger - finger).Length());
    });
}

void ZDEBlackboard::Choose(const Chalk& tool) {
    if (mainChalk.obj) Kit::Hide(mainChalk.obj->glow);
    mainChalk = tool;
    Kit::Show(tool.obj->glow);
}

bool ZDEBlackboard::Covers(Vec2 position) const {
    return position.x > minbordx && position.x < maxbordx && position.y > minbordy && position.y < maxbordy;
}

bool ZDEBlackboard::IsInUse(const ZDEChalk& tool) const {
    return std::ranges::any_of(strokes, [&](const Stroke& each) { return each.tool.obj.Get() == &tool; });
}

// It may still be hopping, or gliding home from the stroke before.
void ZDEBlackboard::TakeInHand(ZDEChalk& tool) {
    tool.StopRoutines();
    TaggedRoutines::Stop(tool, ChalkBack);
}

void ZDEBlackboard::Begin(const Chalk& tool, Object* sender, Vec2 position) {
    strokes.push_back({tool, sender, position});
    isDrawing = true;
}

void ZDEBlackboard::OnPointerDown(Object* sender, Vec2 position) { Begin(mainChalk, sender, position); }

void ZDEBlackboard::OnPointerDrag(Object* sender, Vec2 position) {
    Stroke& stroke = *StrokeOf(sender, position);
    const Chalk& chalk = stroke.tool;
    Ref<ZDEChalk> tool = chalk.obj;
    if (!tool) return;
    TakeInHand(*tool);

    Vec2 tip{std::clamp(position.x, minbordx, maxbordx), std::clamp(position.y, minbordy, maxbordy)};
    tool->Place().SetAngles({0, 0, chalk.isSponge ? 0 : WritingAngle});
    tool->Place().SetWorldPosition({tip, 0});
    if (tool->Sprite()) tool->Sprite()->sortingOrder = chalkOrder;

    Vec2 point = tip - WorldPosition() + box->Size() * 0.5f;
    if (stroke.oldPos != compVect) {
        Kit::Voice& voice = chalk.isSponge ? acDelete : acDraw;
        if (!voice.IsPlaying()) voice.Play(*this, chalk.isSponge ? deleteSound : drawingSound);
        DrawLine(!chalk.isSponge, stroke.oldPos, point, chalk.scale, chalk.color);
    }
    stroke.finger = position;
    stroke.oldPos = point;
}

void ZDEBlackboard::OnPointerUp(Object* sender, Vec2 position) {
    auto stroke = StrokeOf(sender, position);
    const Chalk tool = stroke->tool;
    strokes.erase(stroke);
    // The glide belongs to the tool, so that the next tool's glide does not leave this one half-way.
    if (tool.obj && !IsInUse(*tool.obj))
        TaggedRoutines::Run(*tool.obj, ChalkBack, YGoBack(tool), TaggedRoutines::Phase::Late);
    if (!strokes.empty()) return;
    acDraw.Stop();
    acDelete.Stop();
    isDrawing = false;
}

void ZDEBlackboard::DrawLine(bool smooth, Vec2 localStart, Vec2 localEnd, float scale, Color drawcol) {
    const Vec2 way = localEnd - localStart;
    if (way.Length() <= 0.00001f * height) return;
    const Vec2 start{localStart.x / width, localStart.y / height}, end{localEnd.x / width, localEnd.y / height};
    // Measured in the room, where the board is wider than high, so that lines of all directions are equally thick.
    const Vec2 across{way.y / way.Length() * height / width, -way.x / way.Length()};

    Painter painter(*texture, WholeBoard);
    auto paint = [&](float halfWidth, const Color& color) {
        Vec2 side = across * halfWidth;
        const Vec2 corners[4] = {start + side, end + side, start - side, end - side};
        painter.Quad(corners, corners, *drawMaterial, color);
    };
    paint(scale, drawcol);
    if (smooth) paint(scale * 1.3f, Kit::WithAlpha(drawcol, drawcol.a / 3));
}

Routine ZDEBlackboard::YGoBack(Chalk chalk) {
    Vec3 from = chalk.obj->Place().Position();
    for (float progress : Kit::Blend(0.2f)) {
        chalk.obj->Place().SetPosition(Kit::Mix(from, chalk.ogPos, progress));
        chalk.obj->Place().SetAngles({0, 0, WritingAngle * (1 - progress)});
        co_await NextFrame();
    }
}

void ZDEBlackboard::Chalk::Describe(TypeBuilder<Chalk>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBlackboard+Chalk");
    type.Field("obj", &Chalk::obj);
    type.Field("color", &Chalk::color);
    type.Field("scale", &Chalk::scale);
    type.Field("isSponge", &Chalk::isSponge);
    type.Field("ogPos", &Chalk::ogPos);
}
template struct Registered<ZDEBlackboard::Chalk>;

void ZDEBlackboard::Describe(TypeBuilder<ZDEBlackboard>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBlackboard");
    type.Base<ZDInteractive>();
    type.NeverSaved();
    type.Field("board", &ZDEBlackboard::board);
    type.Field("mainChalk", &ZDEBlackboard::mainChalk);
    type.Field("drawMaterial", &ZDEBlackboard::drawMaterial);
    type.Field("chalkOrder", &ZDEBlackboard::chalkOrder);
    type.Field("drawingSound", &ZDEBlackboard::drawingSound);
    type.Field("deleteSound", &ZDEBlackboard::deleteSound);
    type.Field("isDrawing", &ZDEBlackboard::isDrawing);
    type.Field("texwidth", &ZDEBlackboard::texwidth);
    type.Field("texheight", &ZDEBlackboard::texheight);
}
template struct Registered<ZDEBlackboard>;
