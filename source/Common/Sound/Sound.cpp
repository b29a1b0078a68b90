#include "Common/Sound/Sound.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Common/Sound/PlayAmbientAudio.h"
#include "Common/Sound/PlayAudioOnClick.h"
#include "Common/Sound/SonvaleClip.h"
#include "Common/Sound/VibrationController.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

// Longer clips are music. It takes megabytes, so it is decoded when it is played: fading in, it may come a bit later.
constexpr double MusicSeconds = 10;

static std::string NameIn(const std::string& address) { return address.substr(address.rfind('/') + 1); }

static Bytes ReadSound(const std::string& address, const Assets& assets, const Path& madeFile, const Files& files)
{
    for (std::string_view ending : {".ogg", ".wav"})
        if (assets.Has(address, ending)) return assets.Read(address, ending);
    if (auto file = files.Read(madeFile)) return std::move(*file);
    throw NoAsset("no sound " + address);
}

void AddSound(Scope& project, const std::filesystem::path& made, bool isSilent)
{
    auto& sounds = project.Add<Sounds>(project.Loop(), isSilent);
    auto& pool = project.Add<AudioPool>(
        project.Loop(), sounds, project.Get<Random>(), project.Find<PlayerPrefsPro>(), project.Find<Screen>());

    if (auto* paused = project.Find<Topic<AppPaused>>())
        paused->Subscribe(sounds.Life(), [&](auto&) { sounds.SetPaused(true); });
    if (auto* resumed = project.Find<Topic<AppResumed>>())
        resumed->Subscribe(sounds.Life(), [&](auto&) { sounds.SetPaused(false); });

    auto& assets = project.Get<Assets>();
    auto& files = project.Get<Files>();
    assets.ReadWith<Clip>([&assets, &files, &sounds, made](const std::string& address) {
        const std::string name = NameIn(address);
        auto clip = std::make_shared<const Clip>(name, ReadSound(address, assets, made / (name + ".ogg"), files));
        if (!sounds.CanBeHeard()) return std::make_shared<const Clip>(name, clip->Length);
        if (clip->Length < MusicSeconds) sounds.Prepare(clip);
        return clip;
    });
    assets.ReadWith<AudioPlayer>([&assets, &pool](const std::string& address) {
        auto player = std::make_unique<AudioPlayer>(pool, NameIn(address));
        Reading reading(address + ".json", true);
        reading.Sources = &assets;
        FieldRules<AudioPlayer>::Read(*player, assets.ReadJson(address), reading, {});
        player->LoadParameters();
        return std::shared_ptr<const AudioPlayer>(player.release(), [](const AudioPlayer* done) {
            done->Save();
            delete done;
        });
    });
    auto& volumes = project.Add<AudioVolumeSettings>(sounds, project.Find<PlayerPrefsPro>());
    if (assets.Has("settings/volumes"))
        FromJson(volumes, assets.ReadJson("settings/volumes"), Reading("settings/volumes.json", true));

    auto& vibration = project.Add<VibrationController>(project);
    if (assets.Has("settings/vibration")) vibration.SetData(assets.ReadJson("settings/vibration").Text());
}

void AddSoundComponents(ComponentTypes& types)
{
    types.Add<PlayAmbientAudio>();
    types.Add<PlayAudioOnClick>();
    types.Add<SonvaleClip>();
}
