#include "Common/Sound/VibrationController.h"
#include "Common/ShellMessages.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Services/Topic.h"
#include "Framework/Sync/IStorageSync.h"

const NameTable& NamesOf(VibrationReason) { return EnumTable<VibrationReason>(); }

void VibrationController::Start()
{
    _texts = _project.Find<IRemoteTexts>();
    _vibrator = _project.Find<IVibrator>();
    if (auto* menuOpened = _project.Find<Topic<MenuOpened>>())
        menuOpened->Subscribe(Life(), [this](auto&) { GetConfig().Forget(); });
}

static std::optional<VibrationReason> ReasonOf(const std::string& id)  // by name, or by number
{
    const auto number = ParseNumber<int64_t>(id);
    if (!number) return ValueOf<VibrationReason>(id);
    return std::in_range<uint8_t>(*number) ? std::optional(VibrationReason(*number)) : std::nullopt;
}

void VibrationController::Apply(const std::string& json)
{
    auto settings = FromJson<std::vector<VibrationSettingsData>>(json);
    PatternsMap.Clear();
    for (auto& entry : settings)
        if (auto reason = ReasonOf(entry.ID)) PatternsMap.Add(*reason, entry.Patterns);
}

Task<> VibrationController::GetConfig()
{
    if (!_texts) co_return;
    auto text = co_await _texts->GetConfig("Vibration");
    if (text) SetData(*text);
}

Task<> VibrationController::InitializeVibration()
{
    const Response response = co_await _project.Get<IStorageSync>().OnlineGet(_tempDef);
    if (response.IsSuccessful()) SetData(_tempDef.JsonData);
}

void VibrationController::PrintConfig() const { Log::Warning(GetData()); }

void VibrationController::SetData(const std::string& json)
{
    if (json.empty()) return;
    try
    {
        Apply(json);
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "reading the vibration patterns");
    }
}

std::string VibrationController::GetData() const
{
    std::vector<VibrationSettingsData> settings;
    for (auto& [reason, patterns] : PatternsMap) settings.push_back({NameOf(reason), patterns});
    return ToJson(settings);
}

void VibrationController::Vibrate(VibrationReason reason) const
{
    auto patterns = PatternsMap.find(reason);
    if (!_vibrator || patterns == PatternsMap.end()) return;
    std::vector<int64_t> times;
    std::vector<int32_t> amplitudes;
    for (auto& pattern : patterns->second)
    {
        times.insert(times.end(), {pattern.OfTime, pattern.OnTime});
        amplitudes.insert(amplitudes.end(), {0, pattern.Amplitude});
    }
    _vibrator->Vibrate(times, amplitudes);
}
