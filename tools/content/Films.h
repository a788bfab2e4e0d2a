#pragma once
#include <string>
#include <vector>
#include "tools/content/Pictures.h"

/// Makes the films that the text of a `NAME.film.json` describes, in `folder`:
///   {"length": 6, "rate": 30, "height": 540, "films": {"welcome-wide": 960, "welcome-narrow": 720},
///    "sound": "welcome", "background": "#0b1030", "layers": [...]}
/// All films of a file show the same, as wide as they are; the widest comes first. A layer is drawn over the
/// ones before it:
///   {"pictures": [["castle"], ["flag", 0.5, 3]], "x": 2, "y": [[0, -4], [1.5, 1]]}
/// It holds pictures with their places in it. `x`, `y` (units: the view is 10 high, and x counts from its
/// middle), `scale`, `turn` (degrees) and `alpha` are numbers, or keys of time and value: [time, value, "linear"]
/// is reached evenly, others gently. "sway": [degrees, seconds] and "float": [units, seconds] go on for ever.
///   {"iris": [[0, 0], [1, 12]]}
/// hides all outside of a circle of that radius behind the background.
void MakeFilm(const std::string& text, const std::vector<Picture>& pictures, const std::string& soundFile,
              const std::string& folder);

struct FilmNeeds {
    std::vector<std::string> pictures;
    std::string sound;  // empty for a silent film
};
FilmNeeds NeedsOfFilm(const std::string& text);
