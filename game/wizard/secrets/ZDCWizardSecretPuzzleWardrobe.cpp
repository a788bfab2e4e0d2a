#include "game/wizard/secrets/ZDCWizardSecretPuzzleWardrobe.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"
#include "game/wizard/secrets/ZDCWizardSecretRoomManequinn.h"

namespace {
using PuzzleWardrobe = ZDCWizardSecretPuzzleWardrobe;

constexpr Vec3 CoverClosed{0, 0.05f, 0}, CoverRisen{0, 2.67f, 0}, CoverHighest{0, 2.87f, 0};
constexpr Color BeamWrong{1, 0, 0, 1}, BeamRight{0, 1, 0, 1};
constexpr float SecondsToTurnBeam = 1.5f, SecondsToRaiseCover = 3, SecondsToLowerCover = 1;

void PaintBeam(const Transform& line, Color color) {
    if (auto renderer = line.Owner().Get<SpriteRenderer>()) renderer->color = color;
}
}

void PuzzleWardrobe::Start() {
    beams = {{{firstPiece, {}, &firstPieceAngles, &firstPiececlicks, rightFirstPieceAngle, 0, {}},
              {secondPiece, {}, &secondPieceAngles, &secondPieceClicks, rightSecondPieceAngle, 0, {}},
              {thirdPiece, {}, &thirdPieceAngles, &thirdPieceClicks, rightThirdPieceAngle, 0, {}}}};
    for (Beam& beam : beams) {
        beam.line = Kit::At(beam.piece->Place().Children(), 0);
        beam.piece->OnPointerDown.Add(this, &PuzzleWardrobe::Piece_OnPointerDown);
    }
    ZDSharing::Instance().onBeforeSave.Add(this, &PuzzleWardrobe::HandleBeforeSave);
    if (!shouldHower) return;
    EnableButtons(false);
    Kit::Hide(shutButton);
    scrollableList->SetupManequinn();
    StartRoutine(MoveTopCoverUp());
}

// ---- the puzzle

void PuzzleWardrobe::Beam::AimAtNextAngle() {
    target = Kit::At(*angles, *clicks);
    *clicks = Kit::Wrapped(*clicks + 1, Kit::Count(*angles));
}

// Rounded, because a saved 65 may come back as 64.9999, and a solved piece takes no more taps.
bool PuzzleWardrobe::Beam::IsRight() const { return !routine && std::lround(line->Angles().z) == rightAngle; }

void PuzzleWardrobe::Beam::Open(bool open) { Kit::Enable(piece->Owner().Below<BoxCollider>(Inactive::Include), open); }

void PuzzleWardrobe::Piece_OnPointerDown(Object* sender, Vec2) {
    for (size_t number = 0; number < beams.size(); ++number) {
        Beam& beam = beams[number];
        if (beam.piece.Get() != sender) continue;
        StopRoutine(beam.routine);
        beam.AimAtNextAngle();
        beam.routine = StartRoutine(Turn(number));
    }
}

Routine PuzzleWardrobe::Turn(size_t number) {
    Beam& beam = beams[number];
    PaintBeam(*beam.line, BeamWrong);
    Kit::PlaySoundAt(*this, moveBeamLightSound);
    Vec3 from = beam.line->Angles(), to{0, 0, static_cast<float>(beam.target)};
    for (float t : Kit::Blend(SecondsToTurnBeam)) {
        beam.line->SetAngles(Kit::Mix(from, to, t));
        co_await NextFrame();
    }
    Arrive(beam);
}

void PuzzleWardrobe::Arrive(Beam& beam) {
    beam.routine = {};
    beam.line->SetAngles({0, 0, static_cast<float>(beam.target)});
    if (beam.target == beam.rightAngle) {
        beam.Open(false);
        PaintBeam(*beam.line, BeamRight);
    }
    if (CheckIfAnglesCorrect()) OpenMannequin();
}

// No save holds a beam half turned, or a cover half shut.
void PuzzleWardrobe::HandleBeforeSave() {
    if (isShutting) Lock();
    for (Beam& beam : beams) {
        if (!beam.routine) continue;
        StopRoutine(beam.routine);
        Arrive(beam);
    }
}

bool PuzzleWardrobe::CheckIfAnglesCorrect() const { return std::ranges::all_of(beams, &Beam::IsRight); }

// ---- the opening

void PuzzleWardrobe::OpenMannequin() {
    shouldHower = true;
    lightAnimation->onEndAnimReached.AddOnce(this, &PuzzleWardrobe::LightAnimation_OnEndAnimReached);
    lightAnimation->ResetAnimation(true);
    lightAnimation->PlayAnimation(true);
    Kit::Hide(&firstPiece->Place().Parent()->Owner());
    Joys::Celebrate(firstPiece->WorldPosition());
}

void PuzzleWardrobe::LightAnimation_OnEndAnimReached(Object*) {
    lightAnimation->onEndAnimReached.Remove(this, &PuzzleWardrobe::LightAnimation_OnEndAnimReached);
    StartRoutine(MoveTopCoverUp());
}

Routine PuzzleWardrobe::MoveTopCoverUp() {
    Kit::PlaySoundAt(*this, moveUpTeleporterSound);
    for (float t : Kit::Blend(SecondsToRaiseCover)) {
        topCover->SetPosition(Kit::Mix(CoverClosed, CoverRisen, t));
        co_await NextFrame();
    }
    EnableButtons(true);
    scrollableList->SetupManequinn();
    Kit::Show(&scrollableList->Owner());
    Kit::Show(shutButton);
    Teleport();
    for (ZDClickableObject* button : {leftButton, rightButton})
        button->OnPointerDown.AddOnce(this, &PuzzleWardrobe::Button_OnPointerDown);
    StartRoutine(HoweringAnimation());
}

Routine PuzzleWardrobe::HoweringAnimation() {
    for (Vec3 from = CoverRisen, to = CoverHighest;; std::swap(from, to))
        for (float t : Kit::Blend(1)) {
            topCover->SetPosition(Kit::Mix(from, to, t));
            co_await NextFrame();
        }
}

void PuzzleWardrobe::Shut() {
    if (!std::exchange(shouldHower, false)) return;
    isShutting = true;
    Kit::Hide(shutButton);
    Kit::Hide(&scrollableList->Owner());
    Teleport();
    StopRoutines();
    StartRoutine(MoveTopCoverDown());
}

Routine PuzzleWardrobe::MoveTopCoverDown() {
    Vec3 from = topCover->Position();
    for (float t : Kit::Blend(SecondsToLowerCover)) {
        topCover->SetPosition(Kit::Mix(from, CoverClosed, t));
        co_await NextFrame();
    }
    Lock();
}

void PuzzleWardrobe::Lock() {
    StopRoutines();
    isShutting = false;
    topCover->SetPosition(CoverClosed);
    Kit::Show(&firstPiece->Place().Parent()->Owner());
    for (Beam& beam : beams) {
        beam.AimAtNextAngle();
        beam.line->SetAngles({0, 0, static_cast<float>(beam.target)});
        PaintBeam(*beam.line, BeamWrong);
        beam.Open();
    }
}

void PuzzleWardrobe::EnableButtons(bool enabled) {
    for (ZDClickableObject* button : {leftButton, rightButton}) button->SetCollider(enabled);
}

void PuzzleWardrobe::Button_OnPointerDown(Object*, Vec2) { Teleport(); }

void PuzzleWardrobe::Teleport() {
    Kit::RestartEffect(psInst);
    Kit::PlaySoundAt(*this, teleporterSound);
}

void ZDCWizardSecretPuzzleWardrobe::Describe(TypeBuilder<ZDCWizardSecretPuzzleWardrobe>& type) {
    using Self = ZDCWizardSecretPuzzleWardrobe;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretPuzzleWardrobe");
    type.Base<ZDBehaviour>();
    type.Field("firstPiece", &Self::firstPiece);
    type.Field("firstPieceAngles", &Self::firstPieceAngles);
    type.Field("firstPiececlicks", &Self::firstPiececlicks);
    type.Field("secondPiece", &Self::secondPiece);
    type.Field("secondPieceAngles", &Self::secondPieceAngles);
    type.Field("secondPieceClicks", &Self::secondPieceClicks);
    type.Field("thirdPiece", &Self::thirdPiece);
    type.Field("thirdPieceAngles", &Self::thirdPieceAngles);
    type.Field("thirdPieceClicks", &Self::thirdPieceClicks);
    type.Field("rightFirstPieceAngle", &Self::rightFirstPieceAngle);
    type.Field("rightSecondPieceAngle", &Self::rightSecondPieceAngle);
    type.Field("rightThirdPieceAngle", &Self::rightThirdPieceAngle);
    type.Field("shouldHower", &Self::shouldHower);
    type.Field("lightAnimation", &Self::lightAnimation);
    type.Field("topCover", &Self::topCover);
    type.Field("leftButton", &Self::leftButton);
    type.Field("rightButton", &Self::rightButton);
    type.Field("scrollableList", &Self::scrollableList);
    type.Field("psInst", &Self::psInst);
    type.Field("teleporterSound", &Self::teleporterSound);
    type.Field("moveBeamLightSound", &Self::moveBeamLightSound);
    type.Field("moveUpTeleporterSound", &Self::moveUpTeleporterSound);
    type.Field("shutButton", &Self::shutButton);
    type.Method("Shut", &Self::Shut);
}
template struct Registered<ZDCWizardSecretPuzzleWardrobe>;
