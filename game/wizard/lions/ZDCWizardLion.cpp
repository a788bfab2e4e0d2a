#include "game/wizard/lions/ZDCWizardLion.h"
#include <algorithm>
#include <cstdio>
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Hsv.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static Ref<SpriteRenderer> StringOf(const ZDSocket& socket) { return socket.Owner().Above<SpriteRenderer>(); }

void ZDCWizardLion::Start() {
    Owner().AllBelow(pieces);
    std::erase_if(pieces, [](const Ref<ZDEDataHolder>& piece) { return !piece->Owner().Get<SpriteRenderer>(); });
    PaintAllPieces(Kit::White);
    for (const Ref<ZDSocket>& socket : socketList) {
        socket->OnReceivedObject.Add(this, &ZDCWizardLion::TempSocket_OnReceivedObject);
        socket->OnRemovedObject.Add(this, &ZDCWizardLion::TempSocket_OnRemovedObject);
    }
    mouthSocket->OnRemovedObject.Add(this, &ZDCWizardLion::MouthSocket_OnRemovedObject);
    WizardLionStatue::Start();
}

// ---- gems and reward

void ZDCWizardLion::TempSocket_OnReceivedObject(Object* sender, ZDDraggableObject* gem) {
    auto& socket = static_cast<ZDSocket&>(*sender);
    Log::Info("rec:" + std::to_string(NumberOfGems()), this);
    gemColor = ColorOf(gem);
    StartRoutine(FadeInCOlorForStrings(StringOf(socket), gemColor));
    StartRoutine(ColorBGPiece(gemColor));
    if (NumberOfGems() != maxGems) return;

    ShowEyes();
    if (DifferFromFirstGem()) return;
    StartRoutine(StartChangeColors());
    if (!socket.isRestoring) Succeed();
    else if (HoldsReward()) Kit::PlayEffect(MouthSparkles());
}

void ZDCWizardLion::Succeed() {
    OpenMouth();
    DestroyRewards();
    GiveReward(gemColor);
    Kit::PlaySoundAt(*this, doneSound);
}

void ZDCWizardLion::TempSocket_OnRemovedObject(Object* sender, ZDDraggableObject*) {
    auto& socket = static_cast<ZDSocket&>(*sender);
    const int before = NumberOfGems() + 1;
    Log::Info("rem:" + std::to_string(before), this);
    StopRoutines();
    SetBoxColliders(true);  // the opening that would free the gems never ends now
    closedEyes->SetEnabled(true);
    if (before == maxGems) {
        CloseMouth(closeMouthSound, Ease::OutExpo);
        DestroyRewards();
        if (!dontCheckGems && !DifferFromFirstGem()) PaintAllPieces(Kit::FromHsv(Kit::HueOf(gemColor), 1, 1));
    }

    char place[80];
    std::snprintf(place, sizeof place, "(%.2f, %.2f)", socket.WorldPositionX(), socket.WorldPositionY());
    Log::Info(place, this);
    if (Ref<SpriteRenderer> string = StringOf(socket)) string->color = Kit::White;
    StartRoutine(ReColorBGPiece());
}

void ZDCWizardLion::MouthSocket_OnRemovedObject(Object*, ZDDraggableObject*) {
    Log::Info("pls don't", this);
    StopRoutines();
    if (NumberOfGems() == Kit::Count(socketList)) StartRoutine(FadeOut());
    Kit::ClearEffect(MouthSparkles());
}

// Also true when the first socket is empty.
bool ZDCWizardLion::DifferFromFirstGem() const {
    Ref<ZDDraggableObject> first = socketList.front()->FirstChild();
    return !first || std::ranges::any_of(socketList, [&](const Ref<ZDSocket>& socket) {
        return socket->Count() > 0 && !Kit::IsSameColor(ColorOf(socket->FirstChild()), ColorOf(first));
    });
}

Routine ZDCWizardLion::FadeOut() {
    Log::Info("don't call me pls", this);
    dontCheckGems = true;
    // A gem that was taken now would leave the others half faded. The opening must not free them either.
    Tweens::Stop(mouth);
    SetBoxColliders(false);
    for (float t : Kit::Blend(1)) {
        SetGemAlpha(1 - t);
        co_await NextFrame();
    }
    UseGemsUp();
}

void ZDCWizardLion::UseGemsUp() {
    SetGemAlpha(1);
    DestroyGems();
    PaintAllPieces(Kit::White);
    dontCheckGems = false;
}

void ZDCWizardLion::ZDSharing_OnBeforeSave() {
    if (dontCheckGems) UseGemsUp();
    WizardLionStatue::ZDSharing_OnBeforeSave();
}

// ---- colours

void ZDCWizardLion::ShowEyes() {
    closedEyes->SetEnabled(false);
    eyes->color = gemColor;
}

void ZDCWizardLion::SetGemAlpha(float alpha) {
    for (const Ref<ZDSocket>& socket : socketList)
        if (Ref<SpriteRenderer> picture = PictureOf(socket->FirstChild())) picture->color.a = alpha;
}

void ZDCWizardLion::PaintAllPieces(const Color& color) {
    for (const Ref<ZDEDataHolder>& piece : pieces) piece->Owner().Get<SpriteRenderer>()->color = color;
}

// There are six pieces for five gems: the fifth lights two.
std::vector<Ref<SpriteRenderer>> ZDCWizardLion::PiecesOfGem(int number) const {
    std::vector<Ref<SpriteRenderer>> found;
    for (int i = number; i <= (number == 4 ? 5 : number); ++i)
        if (Ref<ZDEDataHolder> piece = Kit::At(pieces, i)) found.push_back(piece->Owner().Get<SpriteRenderer>());
    return found;
}

Routine ZDCWizardLion::FadeInCOlorForStrings(Ref<SpriteRenderer> string, Color color) {
    if (!string) co_return;
    for (float t : Kit::Blend(1)) {
        string->color = Kit::Mix(string->color, color, t);
        co_await NextFrame();
    }
}

Routine ZDCWizardLion::ColorBGPiece(Color color) {
    std::vector<Ref<SpriteRenderer>> lit = PiecesOfGem(NumberOfGems() - 1);
    for (float t : Kit::Blend(1)) {
        for (const Ref<SpriteRenderer>& piece : lit) piece->color = Kit::Mix(Kit::White, color, t);
        co_await NextFrame();
    }
}

Routine ZDCWizardLion::ReColorBGPiece() {
    const int number = NumberOfGems();
    std::vector<Ref<SpriteRenderer>> fading = PiecesOfGem(number);
    for (float t : Kit::Blend(1)) {
        if (NumberOfGems() != number) co_return;  // a new gem lights them again
        for (const Ref<SpriteRenderer>& piece : fading) piece->color = Kit::Mix(piece->color, Kit::White, t);
        co_await NextFrame();
    }
}

Routine ZDCWizardLion::StartChangeColors() {
    co_await Seconds(1);
    co_await ChangeColors();
}

Routine ZDCWizardLion::ChangeColors() {
    ShowEyes();
    for (;;) {
        co_await Seconds(0.04f);
        for (const Ref<ZDEDataHolder>& piece : pieces) {
            if (piece->Owner().name.find("Relic") != std::string::npos) continue;
            float brightness = static_cast<float>(piece->ints) * 0.1f + 0.7f;
            piece->Owner().Get<SpriteRenderer>()->color = Kit::FromHsv(Kit::HueOf(gemColor), 1, brightness);
            piece->ints = (piece->ints + 1) % 11;
        }
    }
}

void ZDCWizardLion::Describe(TypeBuilder<ZDCWizardLion>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardLion");
    type.Base<WizardLionStatue>();
    type.Field("socketList", &ZDCWizardLion::socketList);
    type.Field("maxGems", &ZDCWizardLion::maxGems);
    type.Field("mouth", &ZDCWizardLion::mouth);
    type.Field("eyes", &ZDCWizardLion::eyes);
    type.Field("doneSound", &ZDCWizardLion::doneSound);
    type.Field("closeMouthSound", &ZDCWizardLion::closeMouthSound);
}
template struct Registered<ZDCWizardLion>;
