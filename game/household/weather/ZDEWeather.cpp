#include "game/household/weather/ZDEWeather.h"
#include <algorithm>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/Value.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/kit/Objects.h"

void ZDEWeather::Start() {
    SetWeather(weather);  // saves hold no particles
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(this, &ZDEWeather::HandleRoomChange);
}

void ZDEWeather::SetWeather(Weather next) {
    weather = next;
    SetRain(weather == Weather::Rain);
}

void ZDEWeather::SetRain(bool falls) {
    if (!rainParticles) return;
    Kit::EachBelow<ParticleSystem>(&rainParticles->Owner(), Inactive::Include,
                                   [&](ParticleSystem& rain) { rain.emits = falls; });
}

void ZDEWeather::HandleRoomChange(RoomInformations* room) {
    auto isEntered = [&](const RoomInformations& each) { return each.RoomName == room->RoomName; };
    if (room && weather == Weather::Rain && std::ranges::any_of(rainRoom, isEntered)) ChangeWeather();
}

void ZDEWeather::ChangeWeather() {
    if (autoChange && weather == Weather::Rain) SetRain(Chance().Value() < chance);
}

void Describe(TypeBuilder<ZDEWeather::Weather>& type) {
    using enum ZDEWeather::Weather;
    type.Name("Game", "Zandrel.Extensions.ZDEWeather+Weather");
    type.Choice("Sunny", Sunny);
    type.Choice("Rain", Rain);
    type.Choice("Snow", Snow);
}
template struct Registered<ZDEWeather::Weather>;

void Describe(TypeBuilder<ZDEWeather::DayTime>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWeather+DayTime");
    type.Choice("Day", ZDEWeather::DayTime::Day);
    type.Choice("Night", ZDEWeather::DayTime::Night);
}
template struct Registered<ZDEWeather::DayTime>;

void ZDEWeather::Describe(TypeBuilder<ZDEWeather>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWeather");
    type.Base<ZDBehaviour>();
    type.Field("weather", &ZDEWeather::weather);
    type.Field("daytime", &ZDEWeather::daytime);
    type.Field("rainRoom", &ZDEWeather::rainRoom);
    type.Field("rainParticles", &ZDEWeather::rainParticles);
    type.Field("autoChange", &ZDEWeather::autoChange);
    type.Field("chance", &ZDEWeather::chance);
    type.Method("isDay", &ZDEWeather::isDay);
    type.Method("Rain", &ZDEWeather::Rain);
    type.Method("Sunny", &ZDEWeather::Sunny);
    type.Method("SetWeather", &ZDEWeather::SetWeather);
    type.Method("SetRain", &ZDEWeather::SetRain);
    type.Method("ChangeWeather", &ZDEWeather::ChangeWeather);
}
template struct Registered<ZDEWeather>;
