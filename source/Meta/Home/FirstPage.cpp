#include "Meta/Home/FirstPage.h"
#include "Engine/Base/Format.h"

HomeServices::HomeServices(Scope& scene)
    : Wallet(scene.Get<UserWallet>()), Bank(scene.Get<BankDef>()), BankApi(scene.Get<IBankApi>()),
      Time(scene.Get<IOnlineTime>()), Levels(scene.Get<LevelsData>()), Level(scene.Get<CurrentLevel>()),
      Scenes(scene.Get<VelmoraScenes>()), Loading(scene.Get<LoadingPanel>()), Texts(scene.Get<DynamicTexts>()),
      Digits(scene.Get<Language>()), LevelLoaded(scene.Get<Topic<DoneLoadGame>>()),
      WalletChanged(scene.Get<Topic<DoneWalletUpdate>>()), Opened(scene.Get<Topic<MenuOpened>>()),
      States(scene.Get<StateManager>()), Messages(scene.Get<Toast>())
{}

void FirstPage::Created()
{
    _services->WalletChanged.Subscribe(Life(), [this](const DoneWalletUpdate&) {
        if (IsActive()) Refresh();
    });
    _services->Opened.Subscribe(
        Life(), [this](const MenuOpened&) { _services->States.SetGameState(GameStates::Menu); });
    _txtPlayButton->OnLanguageChanged.Subscribe(Life(), [this](const LanguageChanged&) { Refresh(); });
    _btnPlay->AddListener([this] { Play().Forget(); }, Life());
}

void FirstPage::OnEnabled() { Refresh(); }

void FirstPage::Refresh()
{
    const UserWallet& wallet = _services->Wallet;
    _txtPlayButton->SetText(Caption());
    LevelDifficulty difficulty = _services->Levels.DifficultyOf(wallet["Level"]);
    bool isHard = wallet["Level"] < _services->Levels.LevelCount() && difficulty != LevelDifficulty::Easy;
    _txtPlayBtnSubTitle->Owner().SetActive(isHard);
    if (isHard) _txtPlayBtnSubTitle->SetText(_services->Texts.GetText(NameOf(difficulty) + "Title", ""));
    _shownTime = -1;
    _coins->SetText(_services->Digits.Number(wallet["Coin"]));
    _stars->SetText(_services->Digits.Number(wallet["CurrentStar"]));
    RefreshHearts();
}

std::string FirstPage::Caption() const
{
    const UserWallet& wallet = _services->Wallet;
    const DynamicTexts& texts = _services->Texts;
    int tutorial = wallet["TutorialLevel"], level = wallet["Level"];
    if (tutorial < _services->Levels.TutorialLevelCount) return texts.GetText("TutorialLevelTitle", tutorial + 1);
    if (level < _services->Levels.LevelCount()) return texts.GetText("PlayDialogTitle", level + 1);
    return texts.GetText("StageTitle", wallet["Crown"] + 1);
}

void FirstPage::Update() { RefreshHearts(); }

void FirstPage::RefreshHearts()
{
    UserWallet& wallet = _services->Wallet;
    int64_t now = _services->Time.UtcNowOffset();
    if (std::exchange(_shownTime, now * 1000 + GetHeart(wallet)) == now * 1000 + GetHeart(wallet)) return;
    auto heart = _services->Bank.Currencies.find("Heart");
    bool isFull = heart == _services->Bank.Currencies.end() ||
                  GetHeart(wallet) >= BankUtility::GetMaxCapacity(heart->second, wallet, now);
    int64_t left = std::max<int64_t>(0, GetNextAutoSourceTime(wallet, "Heart") - now);
    _hearts->SetText(_services->Digits.Number(GetHeart(wallet)));
    _heartTimePanel->SetActive(!isFull);
    if (!isFull) _heartTime->SetText(_services->Digits.Digits(Format("{0:00}:{1:00}", left / 60, left % 60)));
}

bool FirstPage::MayPlay() const
{
    return GetHeart(_services->Wallet) > 0 ||
           _services->Wallet.IsCurrencyInfinite("Heart", _services->Time.UtcNowOffset());
}

Task<> FirstPage::Play()
{
    if (_isStarting) co_return;
    if (!MayPlay())
    {
        if (_noHearts) _noHearts->Play();
        _services->Messages.Show(_services->Texts.GetText("NoHearts", ""));
        co_return;
    }
    _isStarting = true;
    HomeServices& game = *_services;
    try
    {
        game.Level.Level = game.Wallet["Level"];
        game.Level.TutorialLevel = game.Wallet["TutorialLevel"];
        game.Level.ButlerIndex = 0;
        game.Level.Boosters.clear();
        game.Level.SeabirdBoosters.clear();

        const bool hasTutorials = game.Levels.TutorialLevelCount > 0;
        const int lesson = (hasTutorials ? game.Level.TutorialLevel : game.Level.Level) + 1;
        LoadingPanel::Handle loading = co_await game.Loading.Activate(lesson, LoadingType::ToLevel);
        auto price = BankItemsDTO({"Heart", 1}).WithMeta("reason", "play_start").WithMeta("level", game.Level.Level);
        game.BankApi.CurrenciesSink(std::move(price)).Forget();
        Task<DoneLoadGame> stands = game.LevelLoaded.Next(Life());
        co_await game.Scenes.LoadGame();
        co_await stands;
        game.Level.StartTime = float(Owner().Loop().Time());
    }
    catch (const std::exception&)
    {
        Log::Exception(std::current_exception(), "starting a level");  // the menu is shown again by now
    }
    _isStarting = false;
}

void FirstPage::Fields(FieldList& f)
{
    f("_btnPlay", _btnPlay)("_txtPlayButton", _txtPlayButton)("_txtPlayBtnSubTitle", _txtPlayBtnSubTitle);
    f("_hearts", _hearts)("_heartTime", _heartTime)("_heartTimePanel", _heartTimePanel);
    f("_coins", _coins)("_stars", _stars)("_noHearts", _noHearts);
}
