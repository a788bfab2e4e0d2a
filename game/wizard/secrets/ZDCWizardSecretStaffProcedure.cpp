#include "game/wizard/secrets/ZDCWizardSecretStaffProcedure.h"
#include "engine/animation/AnimationName.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Choices.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/wizard/brewing/NamedThings.h"

static const ContentName<ZDCWizardSecretStaffProcedure> BlueBook("bookblue_secretRoom", ZDEDataHolder::Holds),
    GreenBook("bookgreen_secretRoom", ZDEDataHolder::Holds), RedBook("bookred_secretRoom", ZDEDataHolder::Holds),
    WhiteBook("bookwhite_secretRoom", ZDEDataHolder::Holds), StaffLeaves("event1", NameOf::MachineEvent),
    StaffArrives("G_Event1", NameOf::MachineEvent);

constexpr float SecondsForBookToOpen = 1.6f;

void ZDCWizardSecretStaffProcedure::Start() {
    bookSocket->OnReceivedObject.Add(this, &ZDCWizardSecretStaffProcedure::BookSocket_OnReceivedObject);
    bookSocket->OnRemovedObject.Add(this, &ZDCWizardSecretStaffProcedure::BookSocket_OnRemovedObject);
}

// ---- the books

const ZDCWizardSecretStaffProcedure::BookNamesSpawner*
ZDCWizardSecretStaffProcedure::EntryOf(std::string_view text) const {
    for (const BookNamesSpawner& entry : bookNameSpawner)
        if (text == Kit::NameOfChoice(entry.book)) return &entry;
    return nullptr;
}

Ref<ZDClickSpawner> ZDCWizardSecretStaffProcedure::GetCorrectSpawner(std::string_view text) const {
    return CheckBook(text) ? EntryOf(text)->clickSpawner : nullptr;
}

Ref<Sprite> ZDCWizardSecretStaffProcedure::GetSpriteForBook(std::string_view text) const {
    return CheckBook(text) ? EntryOf(text)->bookSprite : nullptr;
}

Color ZDCWizardSecretStaffProcedure::GetColorForSprite(std::string_view text) {
    if (text == BlueBook) return {0, 0, 1, 1};
    if (text == GreenBook) return {0, 1, 0, 1};
    if (text == RedBook) return {1, 0, 0, 1};
    if (text == WhiteBook) return {1, 1, 1, 1};
    return {0, 0, 0, 0};
}

void ZDCWizardSecretStaffProcedure::Update() {
    Ref<ZDDraggableObject> book = HeldNamedThing(Kit::IsChoice<BookNames>);
    Kit::Enable(bookShadow, bool(book));
    if (bookShadow && book) bookShadow->sprite = GetSpriteForBook(book->Owner().Get<ZDEDataHolder>()->strings);
}

// ---- the spell

void ZDCWizardSecretStaffProcedure::BookSocket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDEDataHolder> holder = draggable->Owner().Get<ZDEDataHolder>();
    if (!holder || !CheckBook(holder->strings)) return;
    if (auto spawner = GetCorrectSpawner(holder->strings); spawner && !spawner->canSpawn) return;
    Kit::SendToMachine(&draggable->Owner(), StaffLeaves);
    ChangeParticleColor(holder->strings);
    if (bookSocket->isRestoring && !owesStaff) return;
    owesStaff = true;
    StopRoutines();
    StartRoutine(SpawnStaff(holder->strings));
}

void ZDCWizardSecretStaffProcedure::BookSocket_OnRemovedObject(Object*, ZDDraggableObject*) {
    owesStaff = false;
    StopRoutines();
    Kit::ClearEffect(psInst);
    ac.Stop();
}

void ZDCWizardSecretStaffProcedure::ChangeParticleColor(std::string_view text) {
    if (psInst) Kit::TintEffects(&psInst->Owner(), GetColorForSprite(text));
}

Routine ZDCWizardSecretStaffProcedure::SpawnStaff(std::string text) {
    co_await Seconds(SecondsForBookToOpen);
    Kit::RestartEffect(psInst);
    ac.Play(*this, delaySound);
    co_await Seconds(delayTime);
    owesStaff = false;
    Ref<ZDClickSpawner> spawner = GetCorrectSpawner(text);
    if (spawner && spawner->GenerateNewItemOffsetedAndDrop(0, 0))
        Kit::SendToMachine(&spawner->SpawnedDraggable()->Owner(), StaffArrives);
    Kit::PlaySoundAt(*this, spellBook);
}

void Describe(TypeBuilder<ZDCWizardSecretStaffProcedure::BookNames>& type) {
    using enum ZDCWizardSecretStaffProcedure::BookNames;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretStaffProcedure+BookNames");
    type.Choice("bookwhite_secretRoom", bookwhite_secretRoom);
    type.Choice("bookred_secretRoom", bookred_secretRoom);
    type.Choice("bookgreen_secretRoom", bookgreen_secretRoom);
    type.Choice("bookblue_secretRoom", bookblue_secretRoom);
}
template struct Registered<ZDCWizardSecretStaffProcedure::BookNames>;

void ZDCWizardSecretStaffProcedure::BookNamesSpawner::Describe(TypeBuilder<BookNamesSpawner>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretStaffProcedure+BookNamesSpawner");
    type.Field("book", &BookNamesSpawner::book);
    type.Field("clickSpawner", &BookNamesSpawner::clickSpawner);
    type.Field("bookSprite", &BookNamesSpawner::bookSprite);
}
template struct Registered<ZDCWizardSecretStaffProcedure::BookNamesSpawner>;

void ZDCWizardSecretStaffProcedure::Describe(TypeBuilder<ZDCWizardSecretStaffProcedure>& type) {
    using Self = ZDCWizardSecretStaffProcedure;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretStaffProcedure");
    type.Base<ZDBehaviour>();
    type.Field("bookNameSpawner", &Self::bookNameSpawner);
    type.Field("psInst", &Self::psInst);
    type.Field("books", &Self::books);
    type.Field("delayTime", &Self::delayTime);
    type.Field("spellBook", &Self::spellBook);
    type.Field("delaySound", &Self::delaySound);
    type.Field("bookSocket", &Self::bookSocket);
    type.Field("bookRed", &Self::bookRed);
    type.Field("bookWhite", &Self::bookWhite);
    type.Field("bookBlue", &Self::bookBlue);
    type.Field("bookGreen", &Self::bookGreen);
    type.Field("bookShadow", &Self::bookShadow);
    type.Field("bookName", &Self::bookName);
    type.Field("owesStaff", &Self::owesStaff);
}
template struct Registered<ZDCWizardSecretStaffProcedure>;
