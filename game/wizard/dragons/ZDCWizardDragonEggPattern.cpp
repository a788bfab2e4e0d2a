#include "game/wizard/dragons/ZDCWizardDragonEggPattern.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/wizard/dragons/ZDCWizardDragonEggManager.h"

// A designer moves the collider this far up, out of reach, on a piece that need not be coloured.
static constexpr float UnreachablePieceOffset = 5;

void ZDCWizardDragonEggPattern::Start() { Kit::OnTap(this, &ZDCWizardDragonEggPattern::HandlePointerDown); }

void ZDCWizardDragonEggPattern::HandlePointerDown(Object*, Vec2) {
    if (!std::exchange(tapped, true))
        if (auto manager = Owner().Above<ZDCWizardDragonEggManager>()) manager->IsEverythingColored();
    Kit::PlaySoundAt(*this, changeColorSound);
    if (colors.empty()) return;
    colorIndex = Kit::Wrapped(colorIndex, Kit::Count(colors));
    for (const Ref<SpriteRenderer>& pattern : patterns)
        if (pattern) pattern->color = Kit::At(colors, colorIndex);
    colorIndex = Kit::Wrapped(colorIndex + 1, Kit::Count(colors));
}

bool ZDCWizardDragonEggPattern::IsWhole() const {
    Ref<SpriteRenderer> first = Kit::At(patterns, 0);
    return !first || first->Owner().IsActive();
}

void ZDCWizardDragonEggPattern::BreakOff(int layer) {
    if (Ref<SpriteRenderer> pattern = Kit::At(patterns, layer)) Kit::Hide(&pattern->Owner());
}

void ZDCWizardDragonEggPattern::MakeBlank() {
    SetCollider(true);
    if (Ref<Collider> area = Owner().Get<Collider>(); !area || area->Offset().y < UnreachablePieceOffset)
        tapped = false;
    for (const Ref<SpriteRenderer>& pattern : patterns) {
        if (!pattern) continue;
        pattern->color = Kit::White;
        Kit::Show(&pattern->Owner());
    }
}

void ZDCWizardDragonEggPattern::Describe(TypeBuilder<ZDCWizardDragonEggPattern>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDragonEggPattern");
    type.Base<ZDBehaviour>();
    type.Field("colors", &ZDCWizardDragonEggPattern::colors);
    type.Field("patterns", &ZDCWizardDragonEggPattern::patterns);
    type.Field("colorIndex", &ZDCWizardDragonEggPattern::colorIndex);
    type.Field("tapped", &ZDCWizardDragonEggPattern::tapped);
    type.Field("changeColorSound", &ZDCWizardDragonEggPattern::changeColorSound);
}
template struct Registered<ZDCWizardDragonEggPattern>;
