#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "game/serialization/SaveFormat.h"

// The guard itself, on classes of a module of their own. The test "format" runs it over the game's.

namespace FileFormatTypes {
enum class Flame : uint8_t { Out, Lit };
struct Undescribed {
    int value = 0;
};
struct Wick {
    std::vector<Undescribed> threads;
};
struct Light : Component {
    float brightness = 0;
};
struct Candle : Light {
    Flame flame{};
    std::vector<int> marks;
    Wick wick;
    Event<> OnLit;
};

void Describe(TypeBuilder<Flame>& type) {
    type.Name("Guarded", "Flame");
    type.Choice("Out", Flame::Out);
    type.Choice("Lit", Flame::Lit);
}
void Describe(TypeBuilder<Wick>& type) {
    type.Name("Guarded", "Wick");
    type.Field("threads", &Wick::threads);
}
void Describe(TypeBuilder<Light>& type) {
    type.Name("Guarded", "Light");
    type.Base<Component>();
    type.Field("brightness", &Light::brightness);
}
void Describe(TypeBuilder<Candle>& type) {
    type.Name("Guarded", "Candle");
    type.Base<Light>();
    type.Field("flame", &Candle::flame).WasNamed("fire");
    type.Field("marks", &Candle::marks);
    type.Field("wick", &Candle::wick);
    type.Event("OnLit", &Candle::OnLit);
}
}
template struct Registered<FileFormatTypes::Flame>;
template struct Registered<FileFormatTypes::Wick>;
template struct Registered<FileFormatTypes::Light>;
template struct Registered<FileFormatTypes::Candle>;

class FileFormat : public testing::Test {
protected:
    using enum SaveFormat::LostWords;
    const SaveFormat format{"Guarded"};
    const std::string noted = format.Note("", Keep);
};

TEST_F(FileFormat, FindsFieldsThatNoSaveWouldHold) {
    auto mistakes = format.UnsavedFields();
    ASSERT_EQ(mistakes.size(), 1u);
    EXPECT_TRUE(mistakes[0].starts_with("Wick.threads ")) << mistakes[0];
}

TEST_F(FileFormat, NoticesWhatOldSavesWouldLose) {
    const std::pair<std::string, size_t> earlier[] = {{"Guarded Candle <Light> OnLit() flame:1 marks:14/6 wick:15", 0},
                                                      {"Guarded Candle fire:1", 0},         // renamed, and remembers it
                                                      {"Guarded Candle brightness:11", 0},  // moved into the base
                                                      {"Guarded Candle height:11", 1},
                                                      {"Guarded Candle flame:6", 1},
                                                      {"Guarded Candle marks:14/11", 1},
                                                      {"Guarded Candle OnOut()", 1},
                                                      {"Guarded Candle <Lamp>", 1},
                                                      {"Guarded Flame Lit=2", 1},
                                                      {"Guarded Taper", 1},
                                                      {"Game Candle", 1}};
    for (const auto& [line, lost] : earlier) {
        std::string merged = noted + line + "\n";  // as git leaves two branches' lines
        EXPECT_EQ(format.Lost(merged).size(), lost) << line;
        EXPECT_EQ(format.Lost(format.Note(merged, Keep)).size(), lost) << line;
        EXPECT_TRUE(format.Lost(format.Note(merged, GiveUp)).empty()) << line;
    }
}

TEST_F(FileFormat, NoticesWhatItDoesNotGuard) {
    EXPECT_TRUE(format.NotNoted(noted).empty());
    for (std::string missing : {"Guarded Flame Lit=1 Out=0\n", " marks:14/6"}) {
        std::string text = noted;
        text.erase(text.find(missing), missing.size());
        EXPECT_EQ(format.NotNoted(text).size(), 1u) << missing;
        EXPECT_EQ(format.Note(text, Keep), noted);
    }
}
