#include "engine/render/text/TextLayout.h"
#include "engine/core/math/Box.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/FontFace.h"
#include "engine/render/text/TextMesh.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class TextLayout : public Stage {
protected:
    static std::vector<TextLine> Break(std::string_view text, float width = 0) {
        return Paragraph(Paragraph::Decode(text), Font::Standard()).Break(width);
    }
    static float WidthOf(std::string_view text) { return Break(text)[0].width; }
    static const engine::TextLayout& Of(std::string_view text, float width = 0, float size = 1, float spacing = 1) {
        return engine::TextLayout::Of(text, Font::Standard(), size, spacing, width, TextAlignment::Left);
    }
};

TEST_F(TextLayout, EveryScriptHasItsGlyphs) {
    for (const char* text : {"Hello žluťoučký", "Καλημέρα", "Привет", "مرحبا", "שלום", "नमस्ते", "สวัสดี", "你好",
                             "こんにちは", "안녕하세요"}) {
        TextLine line = Break(text)[0];
        EXPECT_FALSE(line.glyphs.empty());
        for (auto& glyph : line.glyphs) EXPECT_NE(glyph.glyph, 0u) << text;
    }
}

TEST_F(TextLayout, MixedDirections) {
    TextLine line = Break("قلعة Castle 12")[0];  // begins at the right
    FontFace* latin = FontFace::Open("NotoSans-Bold.ttf");
    int change = 0;
    while (line.glyphs[change].face == latin) ++change;
    EXPECT_EQ(change, 9) << "\"Castle 12\" stands left of the Arabic word";
    TextLine castle = Break("Castle 12")[0];
    for (size_t i = 0; i < castle.glyphs.size(); ++i) EXPECT_EQ(line.glyphs[i].glyph, castle.glyphs[i].glyph);
    EXPECT_GT(line.glyphs.back().x, line.glyphs[change].x);
}

TEST_F(TextLayout, NumbersLookLikeTheWordsAroundThem) {
    TextLine line = Break("3つ 4")[0];
    for (auto& glyph : line.glyphs) EXPECT_EQ(glyph.face, line.glyphs[0].face);
}

TEST_F(TextLayout, BreaksWhereReadersExpectIt) {
    float room = WidthOf("a red ball");
    struct {
        std::string_view text;
        std::vector<std::string_view> lines;
    } cases[] = {{"a red ball", {"a red ball"}},
                 {"a red ball ", {"a red ball"}},  // the space at the end needs no room
                 {"a red ball rolls", {"a red ball", "rolls"}},
                 {"a red ballroom", {"a red", "ballroom"}},
                 {"a red\u200bballroom", {"a red", "ballroom"}},
                 {"a red ball on", {"a red", "ball on"}},  // no short word is left alone
                 {"", {""}}};
    for (auto& c : cases) {
        auto lines = Break(c.text, room + 0.5f);
        ASSERT_EQ(lines.size(), c.lines.size()) << c.text;
        for (size_t i = 0; i < lines.size(); ++i) EXPECT_NEAR(lines[i].width, WidthOf(c.lines[i]), 0.1f) << c.text;
    }
    EXPECT_EQ(Break("日本語の文章です。", WidthOf("日本語の文章です") + 1).size(), 2u);
    EXPECT_GT(Break("日本語の文章です。", WidthOf("日本語の文章です") + 1)[1].glyphs.size(), 1u)
        << "no line begins with a full stop";
    EXPECT_NEAR(Break("この へやを", WidthOf("この へや") + 1)[0].width, WidthOf("この"), 0.1f)
        << "no word is torn apart where spaces part them";
    for (std::string_view word : {"質問", "ゲーム"})
        EXPECT_NEAR(Break("ほかの" + std::string(word) + "です", WidthOf("ほかの" + std::string(word)) - 1)[0].width,
                    WidthOf("ほかの"), 0.1f)
            << "nor is " << word << " where none do";
    EXPECT_EQ(Break("质问质问质问", WidthOf("质问质") + 1).size(), 2u) << "Chinese breaks anywhere";
    EXPECT_NEAR(Break("ballroom a", WidthOf("ballroom") + 1)[0].width, WidthOf("ballroom"), 0.1f)
        << "nor is it for company on the last line";
    auto pieces = Break("क्षत्रियक्षत्रिय", WidthOf("क्षत्रिय") + 1);
    ASSERT_EQ(pieces.size(), 2u);
    EXPECT_EQ(pieces[0].glyphs.size(), pieces[1].glyphs.size()) << "a long word breaks between whole clusters";
    EXPECT_EQ(Break("Wide", 1).size(), 4u);
}

TEST_F(TextLayout, SizesScale) {
    float line = Of("").Size().y;
    EXPECT_EQ(Of("").Size().x, 0);
    EXPECT_GT(line, 1);
    EXPECT_NEAR(Of("a\nb").Size().y, 2 * line, 1e-5f);
    EXPECT_NEAR(Of("a\nb\n", 0, 1, 2).Size().y, 5 * line, 1e-5f);
    EXPECT_NEAR(Of("ball", 0, 3).Size().x, 3 * Of("ball").Size().x, 1e-4f);
    EXPECT_EQ(Of("one two three", 2, 1).Size().y / line, Of("one two three", 200, 100).Size().y / line / 100)
        << "lines break alike at every size";
}

TEST_F(TextLayout, DamagedTextStaysReadable) {
    EXPECT_EQ(Paragraph::Decode("a\xff\xc3(\xe2\x82z\xed\xa0\x80"), U"a\ufffd\ufffd(\ufffdz\ufffd");
    EXPECT_EQ(Paragraph::Decode("\xf0\x9f\x8e\x88\xc0\x80"), U"\U0001f388\ufffd\ufffd");
}

TEST_F(TextLayout, StandsAtItsAnchor) {
    auto& text = SceneObject::Create("Text").Add<TextMesh>();
    text.text = "HH";
    text.fontSize = 400;
    text.anchor = TextAnchor::MiddleCenter;
    Box box = text.WorldBounds();
    EXPECT_NEAR(box.center.x, 0, 1e-4f);
    EXPECT_NEAR(box.center.y, 0, 1e-4f);
    EXPECT_EQ(See({0, 0}).r, 0) << "between the letters";
    EXPECT_GT(See({-box.extents.x + 0.5f, -0.5f}).r, 0.9f);
    text.anchor = TextAnchor::LowerRight;
    EXPECT_NEAR(text.WorldBounds().Max().x, 0, 1e-4f);
    EXPECT_NEAR(text.WorldBounds().Min().y, 0, 1e-4f);
    text.text = "";
    EXPECT_EQ(text.WorldBounds().extents, Vec3());
}

}
