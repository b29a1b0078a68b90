#pragma once
#include "Engine/Services/Scope.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/TempDef.h"
#include "Framework/Utility/IRemoteTexts.h"

enum class VibrationReason : uint8_t {
    ValidMove,
    MoveFailed,
    MatchCreatingBooster,
    DiscoGetPiece,
    DiscoCreateBooster,
    DiscoDisco,
    BoosterLaunch,
    BombBomb,
    PieceDestroy,
    PieceDamage,
    TargetAcquired,
    TargetCompleted,
    ButtonClicked,
    PopupOpen,
    PopupClose
};
const NameTable& NamesOf(VibrationReason);

struct VibrationPattern
{
    int64_t OnTime = 1000, OfTime = 1000;  // milliseconds; the pause comes first
    int32_t Amplitude = 250;
    void Fields(FieldList& f) { f("OnTime", OnTime)("OfTime", OfTime)("Amplitude", Amplitude); }
};

struct VibrationSettingsData
{
    std::string ID;  // the name of a reason
    std::vector<VibrationPattern> Patterns;
    void Fields(FieldList& f) { f("ID", ID)("Patterns", Patterns, Replace); }
};

// What a device offers that can vibrate. Times and strengths belong together; a pause has strength 0.
struct IVibrator
{
    virtual void Vibrate(const std::vector<int64_t>& milliseconds, const std::vector<int32_t>& amplitudes) = 0;

protected:
    ~IVibrator() = default;
};

// Knows how the device shall vibrate for which event, and follows what the server says about it. A service.
class VibrationController : public Object, public IStart, public ITempDefable
{
public:
    explicit VibrationController(Scope& project) : _project(project) {}
    void Start() override;

    void SetVibrator(IVibrator* vibrator) { _vibrator = vibrator; }  // instead of the one found in the scope
    void Vibrate(VibrationReason reason) const;                      // nothing on a device that cannot
    Task<> GetConfig();                                              // keeps the patterns when there is no newer text
    Task<> InitializeVibration();                                    // takes the patterns of the server's TempDef
    void PrintConfig() const;
    void SetData(const std::string& json) override;
    std::string GetData() const override;

    SDictionary<VibrationReason, std::vector<VibrationPattern>> PatternsMap;

private:
    void Apply(const std::string& json);

    Scope& _project;
    TempDef _tempDef;
    IRemoteTexts* _texts = nullptr;  // none: the patterns stay as authored
    IVibrator* _vibrator = nullptr;
};
