#include "tools/content/Build.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>
#include "tools/content/Cache.h"
#include "tools/content/Films.h"
#include "tools/content/Packs.h"
#include "tools/content/Pages.h"
#include "tools/content/Sounds.h"
#include "tools/content/WholeFile.h"

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

constexpr unsigned MostStepsAtOnce = 4;  // a step may hold a whole page several times over

std::shared_ptr<const json> ParseShared(const std::string& text) {
    return std::make_shared<json>(json::parse(text, nullptr, true, true));
}

std::vector<fs::path> SymbolsOf(const fs::path& content) {
    if (!fs::exists(content / "symbols.svg")) return {};
    return {content / "symbols.svg"};
}

}

Build::Build(const Tools& tools, const Path& from, const Path& to, Mistakes& mistakes)
    : tools(tools), mistakes(mistakes), root(from), sources(from, "", {}, mistakes), out(to) {
    Run();
}

Build::Build(const Build& game, const Path& from, const Path& to)
    : tools(game.tools), mistakes(game.mistakes), game(&game), root(from),
      sources(from, "stages." + from.filename().string(), SymbolsOf(game.root), mistakes), out(to), assets(game.assets),
      soundFiles(game.soundFiles) {
    Run();
}

void Build::Run() {
    std::vector<Step> steps, filmSteps;
    for (auto& [page, names] : sources.pages) steps.push_back(PageStep(page, names));
    for (auto& [name, sound] : sources.sounds) steps.push_back(SoundStep(name, sound));
    if (!game || !sources.packedPictures.empty() || !sources.packedFilms.empty()) steps.push_back(PackStep());
    for (auto& [key, source] : sources.served) {
        if (source.record.empty()) steps.push_back(ServedStep(key, source));
        else Serve(key, source.record);
    }
    RunSteps(steps);
    if (!mistakes.empty()) return;

    for (auto& [name, film] : sources.films) {
        try {
            filmSteps.push_back(FilmStep(name, film));
        } catch (const std::exception& error) {
            mistakes.push_back(film.place + ": " + error.what());
        }
    }
    RunSteps(filmSteps);
    if (!mistakes.empty()) return;

    ReadThings();
    WriteTables();
    WriteLanguages();
    WriteServiceIndex();
    if (game && !fs::exists(root / "scenes.json")) WriteSceneList();
    out.Tidy();
}

void Build::RunSteps(const std::vector<Step>& steps) {
    std::atomic<size_t> next = 0;
    std::mutex results;
    auto work = [&] {
        for (size_t i; (i = next++) < steps.size();) {
            const Step& step = steps[i];
            try {
                const Path made = tools.cache.Get(step.inputs, [&](const Path& folder) {
                    step.make(folder);
                    std::printf("Made %s\n", step.label.c_str());
                });
                std::lock_guard lock(results);
                step.take(made);
            } catch (const std::exception& error) {
                std::lock_guard lock(results);
                mistakes.push_back(error.what());
            }
        }
    };
    std::vector<std::jthread> workers;
    while (workers.size() < std::clamp(std::thread::hardware_concurrency(), 1u, MostStepsAtOnce))
        workers.emplace_back(work);
}

std::vector<const PictureSource*> Build::UsePictures(const std::vector<std::string>& names, Step& step) const {
    std::vector<const PictureSource*> pictures;
    for (const std::string& name : names) {
        auto& known = game && !sources.pictures.contains(name) ? game->sources.pictures : sources.pictures;
        if (!known.contains(name)) throw std::runtime_error("there is no picture " + name);
        pictures.push_back(&known.at(name));
        step.inputs.insert(step.inputs.end(), {name, pictures.back()->text});
    }
    return pictures;
}

Build::Step Build::PageStep(const std::string& page, const std::vector<std::string>& names) {
    Step step{"page " + page, {"page", page}};
    step.make = [this, &page, pictures = UsePictures(names, step)](const Path& folder) {
        WritePages(page, DrawPictures(pictures, tools.icons), folder);
    };
    step.take = [this](const Path& folder) {
        for (const Path& file : fs::directory_iterator(folder))
            if (file.extension() == ".png") out.Copy(file, "pictures" / file.filename());
        const json table = json::parse(ReadFile(folder / "sprites.json"));
        for (auto& [name, sprite] : table.items()) assets.sprites[name] = std::make_shared<json>(sprite);
    };
    return step;
}

Build::Step Build::SoundStep(const std::string& name, const SoundSource& sound) {
    const SoundKind kind = name.ends_with("-loop")     ? SoundKind::Loop
                           : name.starts_with("drop-") ? SoundKind::Landing
                                                       : SoundKind::Effect;
    Step step{"sound " + name, {"sound", std::to_string(int(kind)), sound.recipe}};
    step.make = [this, kind, &sound](const Path& folder) {
        try {
            MakeSound(sound.recipe, kind, tools.orchestra, folder / "sound.ogg");
        } catch (const std::exception& error) {
            throw std::runtime_error(sound.place + ": " + error.what());
        }
    };
    step.take = [this, &name, &sound](const Path& folder) {
        out.Copy(soundFiles[name] = folder / "sound.ogg", "sounds/" + name + ".ogg");
        assets.sounds[name] = ParseShared(sound.recipe);
    };
    return step;
}

Build::Step Build::FilmStep(const std::string& name, const FilmSource& film) {
    const FilmNeeds needs = NeedsOfFilm(film.text);
    if (!needs.sound.empty() && !soundFiles.contains(needs.sound))
        throw std::runtime_error("there is no sound " + needs.sound);
    const Path sound = needs.sound.empty() ? Path() : soundFiles.at(needs.sound);
    Step step{"film " + name, {"film", film.text, sound.parent_path().filename()}};  // the sound's key in the cache
    step.make = [this, &film, sound, used = UsePictures(needs.pictures, step)](const Path& folder) {
        const std::vector<Picture> pictures = DrawPictures(used, tools.icons);
        try {
            MakeFilm(film.text, pictures, sound, folder);
        } catch (const std::exception& error) {
            throw std::runtime_error(film.place + ": " + error.what());
        }
    };
    step.take = [this, &film](const Path& folder) {
        for (const Path& file : fs::directory_iterator(folder)) {
            out.Copy(file, "videos" / file.filename());
            assets.films[file.stem()] = ParseShared(film.text);
        }
    };
    return step;
}

Build::Step Build::PackStep() {
    std::vector<std::string> names = sources.packedPictures;
    std::vector<Path> films = sources.packedFilms;
    if (game) {
        for (const std::string& name : game->sources.packedPictures)
            if (!sources.pictures.contains(name)) names.push_back(name);
        films.insert(films.end(), game->sources.packedFilms.begin(), game->sources.packedFilms.end());
    }
    Step step{"the pack", {"pack"}};
    for (const Path& film : films) step.inputs.insert(step.inputs.end(), {film.filename(), ReadFile(film)});
    step.make = [this, films, pictures = UsePictures(names, step)](const Path& folder) {
        WritePack(DrawPictures(pictures, tools.icons), films, folder);
    };
    step.take = [this](const Path& folder) {
        for (const char* file : {"RuntimeResources/bundlefile", "assets/RuntimeResources.json"})
            out.Copy(folder / file, file);
        assets.things["RuntimeResources"] = ParseShared(ReadFile(folder / "assets/RuntimeResources.json"));
    };
    return step;
}

Build::Step Build::ServedStep(const std::string& key, const ServedSource& source) {
    Step step{"served " + key, {"served", key}};
    std::vector<const PictureSource*> used;
    for (const PictureSource& picture : source.pictures) {
        used.push_back(&picture);
        step.inputs.insert(step.inputs.end(), {picture.name, picture.text});
    }
    for (const Path& file : source.blueprints) step.inputs.insert(step.inputs.end(), {file.filename(), ReadFile(file)});
    step.make = [this, &key, &source, used](const Path& folder) {
        const std::vector<Picture> pictures = DrawPictures(used, tools.icons);
        WriteFile(folder / "file",
                  key.ends_with(".png") ? pictures.at(0).image.Png() : PackOf(pictures, {}, source.blueprints));
    };
    step.take = [this, &key](const Path& folder) { Serve(key, ReadFile(folder / "file")); };
    return step;
}

void Build::Serve(const std::string& key, const std::string& content) {
    out.Write("Service/" + key, content);
    servedVersions[key] = VersionOf(content);
}

/// The base address is left empty, which means "beside the index": then any web server can serve the folder.
void Build::WriteServiceIndex() {
    json files = json::array();
    for (auto& [key, version] : servedVersions) files.push_back({{"Key", key}, {"Hash", version}});
    if (!files.empty()) out.Write("Service/index.json", json{{"BaseUrl", ""}, {"FileInfos", files}}.dump(1) + "\n");
}

void Build::ReadThings() {
    for (auto& [name, path] : sources.things) {
        try {
            assets.things[name] = ParseShared(ReadFile(path));
        } catch (const json::exception&) {
            // the game's own check reports it, with its line
        }
    }
}

void Build::WriteTables() {
    std::string lines;
    for (auto& [name, sprite] : assets.sprites)
        lines += (lines.empty() ? "" : ",\n") + json(name).dump() + ": " + sprite->dump();
    out.Write("pictures/sprites.json", "{\n" + lines + "\n}\n");
    out.Write("assets/ResourcesContainer.json", assets.Text(mistakes));
}

void Build::WriteLanguages() {
    auto texts = sources.texts;
    if (game && !texts.empty()) texts.insert(game->sources.texts.begin(), game->sources.texts.end());
    std::map<std::string, json> tables;
    for (auto& [key, languages] : texts)
        for (auto& [language, text] : languages) tables[language]["entrys"].push_back({{"key", key}, {"data", text}});
    for (auto& [language, table] : tables) out.Write("Languages/" + language + ".json", table.dump(1) + "\n");
}

/// The game's scenes, then those of the stage.
void Build::WriteSceneList() {
    json names = *ParseShared(ReadFile(game->root / "scenes.json"));
    for (auto& [name, path] : sources.things) {
        const auto file = assets.things.find(name);
        const bool mayBeScene = file == assets.things.end() || file->second->is_array();
        if (mayBeScene && std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
    }
    out.Write("scenes.json", names.dump() + "\n");
}
