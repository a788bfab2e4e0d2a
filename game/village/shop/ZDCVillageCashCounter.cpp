#include "game/village/shop/ZDCVillageCashCounter.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCVillageCashCounter::Start() { Kit::OnTap(this, &ZDCVillageCashCounter::HandlePointerDown); }

void ZDCVillageCashCounter::HandlePointerDown(Object*, Vec2) {
    clickCount = (clickCount + 1) % 3;
    isOpen = clickCount == 0;
    Kit::PlaySoundAt(*this, isOpen ? openSound : clickSound);
    Kit::Enable(cashier, isOpen);
}

void ZDCVillageCashCounter::Describe(TypeBuilder<ZDCVillageCashCounter>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageCashCounter");
    type.Base<ZDBehaviour>();
    type.Field("clickSound", &ZDCVillageCashCounter::clickSound);
    type.Field("openSound", &ZDCVillageCashCounter::openSound);
    type.Field("cashier", &ZDCVillageCashCounter::cashier);
}
template struct Registered<ZDCVillageCashCounter>;
