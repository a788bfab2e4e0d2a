#include "engine/core/Date.h"
#include <array>
#include <ctime>
#include <stdexcept>

namespace engine {

static constexpr int64_t Epoch = 621'355'968'000'000'000;  // ticks at the start of 1970
static Date (*dateSource)() = nullptr;

static std::tm BrokenDown(int64_t ticks) {
    int64_t sinceEpoch = ticks - Epoch;
    std::time_t seconds = sinceEpoch / Date::Second - (sinceEpoch % Date::Second < 0);
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    return parts;
}

static int64_t ToUtc(int64_t localTicks) {
    std::tm parts = BrokenDown(localTicks);
    parts.tm_isdst = -1;
    std::tm local = parts;
    return localTicks + (static_cast<int64_t>(std::mktime(&local)) - timegm(&parts)) * Date::Second;
}

static int64_t ToLocal(int64_t utcTicks) {
    std::time_t seconds = (utcTicks - Epoch) / Date::Second;
    std::tm local{};
    localtime_r(&seconds, &local);
    return utcTicks + local.tm_gmtoff * Date::Second;
}

void Date::TakeFrom(Date (*source)()) { dateSource = source; }

Date Date::Now() {
    if (dateSource) return dateSource();
    return {ToLocal(UtcNow().ticks), Kind::Local};
}

Date Date::UtcNow() {
    if (dateSource) return {ToUtc(dateSource().ticks), Kind::Utc};
    std::timespec now{};
    std::timespec_get(&now, TIME_UTC);
    return {Epoch + now.tv_sec * Second + now.tv_nsec / 100, Kind::Utc};
}

Date Date::Of(int year, int month, int day, int hour, int minute, int second, Kind kind) {
    std::tm parts{};
    parts.tm_year = year - 1900;
    parts.tm_mon = month - 1;
    parts.tm_mday = day;
    parts.tm_hour = hour;
    parts.tm_min = minute;
    parts.tm_sec = second;
    std::tm given = parts;
    int64_t seconds = timegm(&parts);
    if (parts.tm_year != given.tm_year || parts.tm_mon != given.tm_mon || parts.tm_mday != given.tm_mday ||
        parts.tm_hour != given.tm_hour || parts.tm_min != given.tm_min || parts.tm_sec != given.tm_sec)
        throw std::invalid_argument("there is no such date");
    return {Epoch + seconds * Second, kind};
}

Date::Calendar Date::ToCalendar() const {
    std::tm parts = BrokenDown(ticks);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday,    parts.tm_hour,
            parts.tm_min,         parts.tm_sec,     parts.tm_yday + 1};
}

std::string Date::Text(std::string_view pattern) const {
    static constexpr std::array months{"January", "February", "March",     "April",   "May",      "June",
                                       "July",    "August",   "September", "October", "November", "December"};
    Calendar date = ToCalendar();
    std::string text;
    for (size_t i = 0; i < pattern.size();) {
        char letter = pattern[i];
        size_t count = 0;
        while (i < pattern.size() && pattern[i] == letter) {
            ++i;
            ++count;
        }
        auto number = [&](int value) {
            std::string digits = std::to_string(value);
            if (digits.size() < count) digits.insert(0, count - digits.size(), '0');
            text += digits;
        };
        switch (letter) {
        case 'y': number(count == 2 ? date.year % 100 : date.year); break;
        case 'M':
            if (count < 3) number(date.month);
            else
                text += std::string_view(months[static_cast<size_t>(date.month - 1)])
                            .substr(0, count == 3 ? 3 : std::string::npos);
            break;
        case 'd': number(date.day); break;
        case 'H': number(date.hour); break;
        case 'm': number(date.minute); break;
        case 's': number(date.second); break;
        default: text.append(count, letter);
        }
    }
    return text;
}

int64_t Date::ToBinary() const {
    int64_t stored = kind == Kind::Local ? ToUtc(ticks) : ticks;
    return static_cast<int64_t>(static_cast<uint64_t>(kind) << 62 |
                                (static_cast<uint64_t>(stored) & ~(uint64_t{3} << 62)));
}

Date Date::FromBinary(int64_t binary) {
    int64_t stored = binary & ~(int64_t{3} << 62);
    auto kind = static_cast<Kind>(static_cast<uint64_t>(binary) >> 62);
    if (kind == Kind::None || kind == Kind::Utc) return {stored, kind};
    return {ToLocal(stored), Kind::Local};  // 3 marks the doubled hour of autumn
}

}
