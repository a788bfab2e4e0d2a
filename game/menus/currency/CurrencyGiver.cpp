#include "game/menus/currency/CurrencyGiver.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/menus/currency/Joys.h"
#include "game/menus/flying/UISatellite.h"
#include "game/menus/flying/UISatelliteManager.h"

void CurrencyGiver::Wake() {
    if (givesForJoys) Joys::OnJoy.Add(this, &CurrencyGiver::GiveForJoy);
}

void CurrencyGiver::Give() {
    currency->GiveOneCurrency();
    CurrencyChanged.Raise(currency, 1);
}

void CurrencyGiver::GiveForJoy(Vec2 position) {
    Give();
    // Nothing flies to a counter that is hidden, as it is on the title after a pause.
    if (auto manager = UISatelliteManager::Instance; manager && manager->Owner().IsActiveInHierarchy())
        manager->SpawnSatellites(satellite, 1, {position, 0});
}

void CurrencyGiver::Describe(TypeBuilder<CurrencyGiver>& type) {
    type.Name("Game", "CurrencyGiver");
    type.Base<Component, IChangeCurrency>();
    type.Field("currency", &CurrencyGiver::currency);
    type.Field("givesForJoys", &CurrencyGiver::givesForJoys);
    type.Field("satellite", &CurrencyGiver::satellite);
    type.Method("Give", &CurrencyGiver::Give);
}
template struct Registered<CurrencyGiver>;
