#pragma once
#include <vector>
#include "game/core/world/RoomInformations.h"
#include "game/core/world/SceneSingleton.h"

/// The weather and time of day of a scene. While it rains, entering a listed room may draw by lot whether rain falls
/// there.
class ZDEWeather : public SceneSingleton<ZDEWeather> {
public:
    enum class Weather : int32_t { Sunny = 0, Rain = 1, Snow = 2 };  // snow only ends the rain
    enum class DayTime : int32_t { Day = 32, Night = 12 };

    Weather weather = Weather::Sunny;
    DayTime daytime = DayTime::Day;
    std::vector<RoomInformations> rainRoom;
    Ref<Transform> rainParticles;
    bool autoChange = false;
    float chance = 0;  // that it rains after a draw

    bool isDay() const { return daytime == DayTime::Day; }
    void Rain() { SetWeather(Weather::Rain); }
    void Sunny() { SetWeather(Weather::Sunny); }
    void SetWeather(Weather next);
    void SetRain(bool falls);
    void ChangeWeather();  // the draw; `weather` stays as it is
    void HandleRoomChange(RoomInformations* room);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDEWeather>& type);
    friend TypeAccess;
};

void Describe(TypeBuilder<ZDEWeather::Weather>& type);
void Describe(TypeBuilder<ZDEWeather::DayTime>& type);
