/*
 * Checks how open screens take the start of a new day. The constructor begins a profile one minute
 * before Midnight; a test then prepares some state, opens a page and replaces
 * DeviceClock.SystemClock, after which the page has to notice the change while the game runs on.
 * The outcome is compared with the same page opened afresh, or with the energy, coins, turns and
 * gold that the new day should leave.
 */
namespace Vantorix.Tests;

public sealed class OpenOverMidnightTests : GameTest
{
    static readonly DateTime Midnight = new(2027, 2, 1, 0, 0, 0, DateTimeKind.Utc);

    static readonly Dictionary<string, Action> Pages = new()
    {
        ["battle pass"] = static () => BattlePassPopup.Instance.Show(),
        ["starter pack"] = static () => StarterPackPopup.Show(),
        ["daily challenge"] = static () => Scenes.Load("DailyChallenge"),
        ["tasks"] = static () =>
        {
            // The day is begun by hand because this page is loaded directly, without passing
            // through the home screen.
            SessionNotices.HomeVisitCount = 1;
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            Scenes.Load("Quest");
        },
    };

    /// <summary>
    /// Test cases carry only the name, and the test looks up the action by it. A new entry in Pages
    /// therefore becomes a case by itself.
    /// </summary>
    public static TheoryData<string> Names => [.. Pages.Keys];

    public OpenOverMidnightTests()
    {
        TestProfile.Begin(static () => Midnight.AddMinutes(-1));
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
    }

    /// <summary>
    /// Lets the game run first, so that an open page has time to react to the clock. Sorting makes
    /// two readings comparable whatever order the objects are found in.
    /// </summary>
    static string[] ReadScreen()
    {
        Run(3);
        return
        [
            .. GameObject
                .FindAll<Text>()
                .Where(static text => text.IsActiveAndEnabled && text.Value != "")
                .Select(static text => text.Value)
                .Order(StringComparer.Ordinal),
        ];
    }

    /// <summary>This midnight also begins a new month.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Open_page_shows_the_new_day_after_midnight(string page)
    {
        // Leaves traces of the old day and month, such as a bought pack, experience and a used-up
        // turn, so that the pages have something to reset.
        StarterPack.MarkPackBought(0);
        BattlePassManager.AddExperience(3 * BattlePassManager.ExperiencePerLevel);
        ChallengeDays.RefillTurns();
        DailyChallenge.Of(ChallengePrize.Gold).TurnsLeft = 0;
        Scenes.Load("Hangar");
        Pages[page]();
        string[] before = ReadScreen();
        DeviceClock.SystemClock = static () => Midnight;
        string[] open = ReadScreen();
        // Popups still open are closed first, so that the page below is opened anew and can serve
        // as the reference.
        while (PopupManager.Instance.OpenPopups.Count > 0)
        {
            PopupManager.Instance.HideTopPopup();
            Run(1);
        }
        Pages[page]();
        // Equality shows that the open page has updated itself. The second assertion makes sure
        // that midnight changed something visible at all.
        Assert.Equal(ReadScreen(), open);
        Assert.NotEqual(before, open);
    }

    /// <summary>Otherwise talents learned in the open hub would be lost with the old season.</summary>
    [Fact]
    public void Open_roguelite_hub_switches_to_the_new_season()
    {
        Scenes.Load("UniverseXHub");
        Run(1);
        UniverseXWallet.AddCoins(500, TransactionSource.None, null);
        DeviceClock.SystemClock = static () => Midnight;
        Run(5);
        // The 500 coins belonged to the old season, so 0 shows that the new one has begun, and it
        // has to do so without leaving the hub.
        Assert.Equal((false, 0, "UniverseXHub"), (UniverseXSeason.IsOver, UniverseXWallet.Coins, Scenes.ActiveName));
    }

    [Fact]
    public void Open_roguelite_hub_refills_energy_and_free_gifts_at_midnight()
    {
        // Uses the midnight one day later, from 1 to 2 February, so that only a day begins and not
        // a month with its new season.
        DeviceClock.SystemClock = static () => Midnight.AddDays(1).AddMinutes(-1);
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        Scenes.Load("UniverseXHub");
        Run(1);
        // With energy and gifts both at zero, "5/5" and a usable gift button can only come from
        // the refill.
        UniverseXWallet.AddEnergy(-UniverseXWallet.Energy, TransactionSource.None, null);
        ProtectedData.Set(SaveKeys.UniverseEnergyGiftsLeft, 0);
        UniverseXShopPanel shop = GameObject.FindFirst<UniverseXHubScreen>()!.ShopPanel;
        shop.Show();
        string[] before = ReadScreen();
        DeviceClock.SystemClock = static () => Midnight.AddDays(1);
        string[] after = ReadScreen();
        Assert.Equal(
            (false, true, true),
            (before.Contains("5/5"), after.Contains("5/5"), shop.FreeGiftButtons[0].Interactable)
        );
    }

    [Fact]
    public void Challenge_chosen_before_midnight_and_started_after_it_uses_the_free_turn_of_the_new_day()
    {
        ChallengeDays.RefillTurns();
        DailyChallenge card = DailyChallenge.Of(ChallengePrize.Gold);
        card.TurnsLeft = 1;
        LoadoutPopup loadout = LoadoutPopup.Instance;
        // Whether the turn is free is decided here, before midnight, and the start button is
        // pressed after it.
        loadout.Show(card, card.IsNextTurnFree);
        Run(0.1f);
        DeviceClock.SystemClock = static () => Midnight;
        int gold = Wallet.Gold;
        loadout.StartButton.Clicked.Raise();
        // Taking the turn from the old count would leave 0. One turn left means that the count was
        // refilled before the turn was taken, and unchanged gold that nothing was paid.
        Assert.Equal((1, gold), (card.TurnsLeft, Wallet.Gold));
    }
}
