/*
 * Runs the build from the command line: first the game's content, then the stages, each of which
 * is given the game's build. Mistakes gather in a list, and the exit code is 0 only when it is
 * empty and nothing was thrown.
 */
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fluidsynth.h>
#include <librsvg/rsvg.h>
#include <set>
#include "tools/content/Build.h"
#include "tools/content/Cache.h"
#include "tools/content/IconSet.h"
#include "tools/content/Orchestra.h"
#include "tools/content/WholeFile.h"

namespace fs = std::filesystem;

static std::set<fs::path> EntriesOf(const fs::path& folder) {
    // A missing folder counts as empty. The set gives a fixed order, without which the text of
    // DescribeTools could differ between runs over the same files.
    return fs::is_directory(folder) ? std::set<fs::path>(fs::directory_iterator(folder), {}) : std::set<fs::path>();
}

/// The program itself differs from one work tree to the next, so its sources stand for it.
static std::string DescribeTools(const fs::path& ownSources, const fs::path& iconSet) {
    std::string text = LIBRSVG_VERSION " " FLUIDSYNTH_VERSION " " + ReadFile(iconSet.parent_path() / "package.json");
    for (const fs::path& source : EntriesOf(ownSources))
        if (source.extension() == ".cpp" || source.extension() == ".h") text += ReadFile(source);
    text += ReadFile(ownSources / "../../engine/render/PictureParts.h");
    return text;
}

/// Builds CONTENT into OUT/content, and each folder of STAGES into OUT/stages.
int main(int count, char** arguments) try {
    if (count != 6) throw std::invalid_argument("usage: content_builder OWN_SOURCES ICON_SET CONTENT STAGES OUT");
    const fs::path iconSet = arguments[2], content = arguments[3], stages = arguments[4], out = arguments[5];
    const Cache cache(DescribeTools(arguments[1], iconSet));
    const IconSet icons(iconSet);
    Orchestra orchestra;
    Mistakes mistakes;

    const Build game({cache, icons, orchestra}, content, out / "content", mistakes);
    // Once there are mistakes, no further stage is built.
    for (const fs::path& stage : EntriesOf(stages))
        if (mistakes.empty() && fs::is_directory(stage)) Build(game, stage, out / "stages" / stage.filename());
    // Output whose stage no longer exists is removed.
    for (const fs::path& built : EntriesOf(out / "stages"))
        if (!fs::exists(stages / built.filename())) fs::remove_all(built);
    cache.Trim();

    // The set sorts the messages and prints equal ones once.
    for (const std::string& mistake : std::set(mistakes.begin(), mistakes.end()))
        std::fprintf(stderr, "%s\n", mistake.c_str());
    return mistakes.empty() ? 0 : 1;
} catch (const std::exception& error) {
    // Gets what was not turned into a mistake, such as a wrong number of arguments or an absent
    // package.json.
    std::fprintf(stderr, "content: %s\n", error.what());
    return 1;
}
