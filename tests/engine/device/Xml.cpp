#include "engine/device/Xml.h"
#include <gtest/gtest.h>
#include "engine/core/IWriteHooks.h"
#include "engine/core/TypeBuilder.h"

using namespace engine;

namespace {
struct Names : IWriteHooks {  // a map that is stored as two lists
    std::map<std::string, int> all;
    std::vector<std::string> keys;
    std::vector<int> values;
    void BeforeWrite() override {
        keys.clear(), values.clear();
        for (auto& [key, value] : all) keys.push_back(key), values.push_back(value);
    }
    void AfterRead() override {
        for (size_t i = 0; i < keys.size(); ++i) all[keys[i]] = values[i];
    }
};
void Describe(TypeBuilder<Names>& type) {
    type.Name("Tests", "Tests.Names");
    type.Field("keys", &Names::keys);
    type.Field("values", &Names::values);
}

struct Card {
    std::string text = "old";
    bool open = false;
    float size = 0;
    Vec2 place;
    Names names;
};
void Describe(TypeBuilder<Card>& type) {
    type.Name("Tests", "Tests.Card");
    type.Field("text", &Card::text);
    type.Field("open", &Card::open);
    type.Field("size", &Card::size);
    type.Field("place", &Card::place);
    type.Field("names", &Card::names);
}
}
template struct Registered<Names>;
template struct Registered<Card>;

TEST(Xml, RecordsComeBackEqual) {
    for (const char* text : {"", " ", "<a> & \"b\"", "3", "null"}) {
        Card card{text, true, 0.1f, {1, 2.5f}};
        card.names.all = {{"one", 1}, {"two", 2}};
        Card read = Xml::Read<Card>(Xml::Write(card));
        EXPECT_EQ(read.text, text);
        EXPECT_TRUE(read.open);
        EXPECT_EQ(read.size, 0.1f);
        EXPECT_EQ(read.place, card.place);
        EXPECT_EQ(read.names.all, card.names.all);
    }
}

TEST(Xml, RefusesOtherTypesAndDamagedText) {
    for (const char* text :
         {"<Other/>", "<Card><text>a</Card>", "", "<Card><size>big</size></Card>", "<Card><open>3</open></Card>"})
        EXPECT_THROW(Xml::Read<Card>(text), std::runtime_error) << text;
    EXPECT_EQ(Xml::Read<Card>("<Card><unknown>1</unknown></Card>").text, "old");
}
