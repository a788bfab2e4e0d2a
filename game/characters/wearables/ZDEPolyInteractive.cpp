#include "game/characters/wearables/ZDEPolyInteractive.h"
#include <typeinfo>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/pets/ZDEPetWearable.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDELegCast.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDEPolyInteractive::Wake() {
    ZDInteractive::Wake();
    Fill(draggable);
    if (Ref<SpriteRenderer> main = draggable->Sprites()->MainSprite(); main && renderer == &main->Owner())
        Log::Error("<b><color=red>The Polyinteractive's Renderer (" + renderer->name +
                       ") cannot be the same with the Draggable's Sprites.MainSprite on " + Owner().name +
                       "!</color></b>",
                   this);
    draggableOffset = draggable->draggableOffset;
    if (modules.empty()) SetEnabled(false);
}

void ZDEPolyInteractive::Start() {
    if (!Previews::IsPreview(Owner())) return ShowCurrent();
    if (current < 0) return Destroy(&Owner());
    isPreview = true;
    ActAsPreview(true);
}

void ZDEPolyInteractive::OnDisabled() { EndPreview(); }

void ZDEPolyInteractive::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    if (isPreview) ActAsPreview(false);
}

// ---- the variants

Ref<ZDInteractive> ZDEPolyInteractive::Variant(int index) const { return Kit::At(modules, index).interactive; }

int ZDEPolyInteractive::GetIndex(ZDSocket* socket) const {
    for (int i = 0; i < Kit::Count(modules); ++i) {
        const InteractiveModule& module = modules[static_cast<size_t>(i)];
        if (module.socketTag != socket->socketTag) continue;
        Ref<ZDEClothing> outfit = As<ZDEClothing>(module.interactive);
        Ref<ZDEPetWearable> petWear = As<ZDEPetWearable>(module.interactive);
        if (!(outfit && outfit->ShouldIgnoreSocket(socket, true)) && !(petWear && petWear->ShouldIgnoreSocket(socket)))
            return i;
    }
    return -1;
}

void ZDEPolyInteractive::ShowCurrent() {
    for (const InteractiveModule& module : modules) module.Init();
    Vec2 scale = Scale();  // a cast that was loaded on a leg has its wearer's size
    Set(current, false);
    SetScale(scale);
}

// A variant that is only previewed stays disabled, or it would show a preview of its own and be worn twice.
void ZDEPolyInteractive::Set(int index, bool asPreview) {
    current = Kit::Has(modules, index) ? index : -1;
    for (const InteractiveModule& module : modules) module.Set(false);
    if (Ref<SpriteRenderer> main = draggable->Sprites()->MainSprite()) main->Owner().SetActive(false);
    Kit::Show(renderer, current == -1);
    if (current != -1) modules[static_cast<size_t>(current)].Set(true, asPreview);
    SetScale({1, 1});
    StartFadeIn();
    if (!asPreview) {
        draggable->Physics()->UpdateDragCollider();
        draggable->Physics()->UpdateSupportCollider();
    }
    DisableFoldedStates();
}

void ZDEPolyInteractive::DisableFoldedStates() {
    for (const InteractiveModule& module : modules) {
        ZDInteractive* variant = module.interactive;
        Ref<SceneObject> folded;
        if (variant && typeid(*variant) == typeid(ZDEClothing)) folded = As<ZDEClothing>(variant)->folded;
        else if (variant && typeid(*variant) == typeid(ZDEPetWearable)) folded = As<ZDEPetWearable>(variant)->folded;
        else continue;
        if (!folded) return;
        folded->SetActive(false);
        Kit::Enable(folded->Get<SpriteRenderer>(), false);
    }
}

void ZDEPolyInteractive::OnPointerDown(Object* sender, Vec2 position) {
    if (Ref<ZDELegCast> cast = As<ZDELegCast>(Variant(current))) cast->ForceOnPointerDown(sender, position, true);
    draggable->draggableOffset = draggableOffset;
    Set(-1, false);
}

void ZDEPolyInteractive::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    Set(GetIndex(socket), false);
    ZDUtilities::SocketTagTransform(socket, draggable, false);
}

void ZDEPolyInteractive::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    // A cast leaves the socket to take its leg, and stays a cast.
    if (Ref<ZDELegCast> cast = As<ZDELegCast>(Variant(current)); cast && cast->IsOnLeg()) return;
    Set(-1, false);
    if (Ref<ZDInteractive> worn = Variant(GetIndex(socket))) worn->ForceOnRemovedFromSocket(sender, socket, true);
}

// ---- the preview

void ZDEPolyInteractive::OnOverSocketEnter(Object*, ZDSocket* socket) {
    int index = GetIndex(socket);
    previewIndex = index;
    switch (Kit::At(modules, index).preview) {
    case InteractiveModule::PreviewType::None: break;
    case InteractiveModule::PreviewType::Simple: Set(index, true); break;
    case InteractiveModule::PreviewType::Faded:
        OriginalRenderers(false, socket);
        preview = GeneratePreview(index, socket);
        StartFadeOut();
        break;
    }
}

SceneObject* ZDEPolyInteractive::GeneratePreview(int index, ZDSocket* socket) {
    ZDDraggableObject& copy = Previews::Make(*draggable, socket->Place());
    ZDEPolyInteractive& twin = *copy.Owner().Get<ZDEPolyInteractive>();
    twin.current = index;
    twin.ShowCurrent();
    ZDUtilities::SocketTagTransform(socket, &copy, true);

    previewLegCast = As<ZDELegCast>(twin.Variant(index));
    if (previewLegCast) {
        previewLegCast->Preview_Set(socket);
        As<ZDELegCast>(Variant(index))->SetPreview(previewLegCast);
        OnOverSocketDrag(this, socket);
    }
    previewIndex = index;
    return &copy.Owner();
}

void ZDEPolyInteractive::ActAsPreview(bool active) {
    Ref<ZDSocket> socket = Owner().Above<ZDSocket>();
    if (!socket) return;
    if (Ref<ZDEClothItem> wearable = As<ZDEClothItem>(Variant(current))) wearable->ActAsPreview(socket, active);
    if (Ref<ZDEShoes> shoes = As<ZDEShoes>(Variant(current))) shoes->ActAsPreview(socket, active);
}

void ZDEPolyInteractive::OnOverSocketDrag(Object*, ZDSocket*) {
    if (previewLegCast) previewLegCast->Preview_Update(WorldPosition());
}

void ZDEPolyInteractive::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    // With any kind of preview: it is here that a cast picks its leg and spares the shoes.
    if (Ref<ZDELegCast> cast = As<ZDELegCast>(Variant(previewIndex))) cast->ForceOnOverSocketExit(sender, socket, true);
    if (!draggable->HaveASocketParent()) Set(-1, false);
    EndPreview();
}

// No exit is reported when the socket was destroyed under it.
void ZDEPolyInteractive::OnPointerUp(Object*, Vec2) { EndPreview(); }

void ZDEPolyInteractive::EndPreview() {
    OriginalRenderers(true, nullptr);
    DestroyPreview();
    StartFadeIn();
    previewIndex = -1;
}

void ZDEPolyInteractive::OriginalRenderers(bool active, ZDSocket* socket) {
    for (const Ref<SpriteRenderer>& hidden : originalRenderers)
        if (hidden) hidden->color.a = 1;
    Previews::Show(originalRenderers);
    if (active || !socket) return;
    Kit::EachBelow<SpriteRenderer>(&socket->Owner(), Inactive::Skip, [this](SpriteRenderer& shown) {
        if (shown.IsEnabled()) originalRenderers.emplace_back(&shown);
        shown.SetEnabled(false);
    });
}

void ZDEPolyInteractive::DestroyPreview() {
    Destroy(preview);
    preview = nullptr;
    previewLegCast = nullptr;
}

void ZDEPolyInteractive::StartFadeIn() {
    StopRoutines();
    if (renderer && Owner().IsActiveInHierarchy())
        StartRoutine(Previews::Fade(*this, Previews::AllRenderers(*renderer), 1, 2));
}

void ZDEPolyInteractive::StartFadeOut() {
    StopRoutines();
    if (renderer) StartRoutine(Previews::Fade(*this, Previews::AllRenderers(*renderer), Previews::HeldAlpha, 2));
}

// ---- one variant

void ZDEPolyInteractive::InteractiveModule::Init() const {
    Ref<SpriteRenderer> picture = gameObject ? gameObject->Get<SpriteRenderer>() : nullptr;
    if (Ref<ZDEClothItem> wearable = As<ZDEClothItem>(interactive)) wearable->SetSpriteRenderer(picture);
    if (Ref<ZDELegCast> cast = As<ZDELegCast>(interactive)) cast->SetRenderer(picture);
}

void ZDEPolyInteractive::InteractiveModule::Set(bool active, bool asPreview) const {
    if (!asPreview) Kit::Enable(interactive, active);
    Kit::Show(gameObject, active);
    Kit::SetAlpha(gameObject, 1);
}

void Describe(TypeBuilder<ZDEPolyInteractive::InteractiveModule::PreviewType>& type) {
    using enum ZDEPolyInteractive::InteractiveModule::PreviewType;
    type.Name("Game", "Zandrel.Extensions.ZDEPolyInteractive+InteractiveModule+PreviewType");
    type.Choice("None", None);
    type.Choice("Simple", Simple);
    type.Choice("Faded", Faded);
}
template struct Registered<ZDEPolyInteractive::InteractiveModule::PreviewType>;

void ZDEPolyInteractive::InteractiveModule::Describe(TypeBuilder<ZDEPolyInteractive::InteractiveModule>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPolyInteractive+InteractiveModule");
    type.Field("socketTag", &InteractiveModule::socketTag);
    type.Field("interactive", &InteractiveModule::interactive);
    type.Field("gameObject", &InteractiveModule::gameObject);
    type.Field("preview", &InteractiveModule::preview);
}
template struct Registered<ZDEPolyInteractive::InteractiveModule>;

void ZDEPolyInteractive::Describe(TypeBuilder<ZDEPolyInteractive>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPolyInteractive");
    type.Base<ZDInteractive>();
    type.Field("renderer", &ZDEPolyInteractive::renderer);
    type.Field("modules", &ZDEPolyInteractive::modules);
    type.Field("current", &ZDEPolyInteractive::current);
    type.Method("Set", &ZDEPolyInteractive::Set);
}
template struct Registered<ZDEPolyInteractive>;
