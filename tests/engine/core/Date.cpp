#include "engine/core/Date.h"
#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

using engine::Date;

struct TimeZone {
    explicit TimeZone(const char* rules) { setenv("TZ", rules, 1), tzset(); }
    ~TimeZone() { unsetenv("TZ"), tzset(); }
};

TEST(Date, HasTheStoredForm) {
    TimeZone zone("UTC");
    EXPECT_EQ(Date::Of(1970, 1, 1, 0, 0, 0, Date::Kind::Utc).ToBinary(), 5233041986427387904);
    EXPECT_EQ(Date::Of(1970, 1, 1, 0, 0, 0, Date::Kind::Local).ToBinary(), -8602016068854775808);
}

TEST(Date, StoredLocallyIsReadInTheReadersZone) {
    int64_t winter, summer;
    {
        TimeZone paris("CET-1CEST,M3.5.0,M10.5.0/3");
        winter = Date::Of(2030, 1, 31, 23, 30, 0, Date::Kind::Local).ToBinary();
        summer = Date::Of(2030, 7, 31, 23, 30, 0, Date::Kind::Local).ToBinary();
        EXPECT_EQ(Date::FromBinary(winter), Date::Of(2030, 1, 31, 23, 30));
    }
    TimeZone tokyo("JST-9");
    EXPECT_EQ(Date::FromBinary(winter).Text("yyyy-MM-dd HH:mm"), "2030-02-01 07:30");
    EXPECT_EQ(Date::FromBinary(summer).Text("yyyy-MM-dd HH:mm"), "2030-08-01 06:30");
}

TEST(Date, KnowsTheCalendar) {
    Date date = Date::Of(2028, 2, 29, 7, 5, 9);
    EXPECT_EQ(date.ToCalendar().dayOfYear, 60);
    EXPECT_EQ((date + Date::Day).Text("MMMM dd, yyyy HH:mm"), "March 01, 2028 07:05");
    EXPECT_EQ((date + -1).Text("MM/dd/yyyy HH:mm:ss"), "02/29/2028 07:05:08");
    EXPECT_EQ(Date().Text("yyyy-MM-dd"), "0001-01-01");
    EXPECT_THROW(Date::Of(2030, 2, 30), std::invalid_argument);
}
