/*
 * Supplies pages for a GamePage to describe, each as an action that brings the game to the wanted
 * state. CreateAll only builds the list: an action first runs when GamePage.Describe calls it, and
 * it runs several times there, so each one has to work whatever is open. The battle pages all
 * start with Begin and then steer the fight to a pause, a death or a victory. RunUntil moves the
 * game on until that state is reached.
 */
namespace Vantorix.Tests;

/// <summary>Pages to which no button leads: those of a battle, and popups that appear by themselves.</summary>
static class HiddenPages
{
    /// <summary>A boss battle that every player can start.</summary>
    const int BattleLevel = 16;

    /// <summary>
    /// Limits each wait in RunUntil, in game time, and not the battle as a whole. Lose, for
    /// example, may use it up twice, once in Begin and once for its own wait.
    /// </summary>
    const float MaxBattleSeconds = 30;

    /// <summary>The scene behind the popups of shops.</summary>
    public const string ShopScene = nameof(ShopRoom);

    /// <summary>
    /// An entry without a title is named after the popup or scene that turns out to be open. Titles
    /// keep apart pages that would otherwise share a name, because Describe returns nothing for a
    /// name that is already taken.
    /// </summary>
    public static IEnumerable<GamePage> CreateAll()
    {
        yield return new(null, Pause);
        yield return new(null, LoseShip, title: "Revive");
        yield return new(null, Lose, title: "Defeat");
        yield return new(null, Win, title: "Victory");
        yield return new(null, static () => Scenes.Load("RichRoguelite"), title: "UniverseXHub, in season");
        yield return new(null, OpenHangarAtNewShip, title: "Hangar, new ship");
        foreach (ShopContents.Tab tab in Enum.GetValues<ShopContents.Tab>())
            yield return new(null, () => ShopPopup.Show(tab), title: $"ShopPopup, {tab}");
        foreach (Action popup in Popups)
            yield return new(null, popup);
        foreach (int i in Enumerable.Range(0, ShopRoom.EntryCount))
            yield return new(null, () => OpenShop(i));
    }

    static readonly Action[] Popups =
    [
        static () => MergedShipInfoPopup.Instance.Show(Ships.FirstMergedShip),
        static () => ShipUnlockedPopup.Instance.Show(ship: 9),
        static () => ShipRecommendationPopup.Instance.OfferNewShip(ship: 9),
        static () => NewVipLevelPopup.Show(level: 3),
        static () => ModeInvitationPopup.Instance.Show(HomeEntries.Planets),
        static () => RateGamePopup.Instance.Show(null),
        static () => OperatorNoticePopup.Instance.Show("The server restarts at noon."),
        static () => MatchSeasonResultPopup.Instance.Show(season: 2, points: 700),
    ];

    static void OpenHangarAtNewShip()
    {
        // Takes the lowest ship number that is not owned: with ships 1 to 3 owned, it is 4. First
        // throws if the player owns them all.
        NextScreen.ShipInHangar = Enumerable.Range(1, GameNumbers.ShipCount).First(static ship => !Ships.IsOwned(ship));
        Scenes.Load(HomeEntries.Hangar.Scene);
    }

    static void OpenShop(int index)
    {
        Scenes.Load(ShopScene);
        TestServer.RunSteadily(0.2f);
        GameObject.FindFirst<ShopRoom>()!.GetAllInChildren<Button>()[index].Click();
    }

    static void Begin()
    {
        new DevBattle { Level = BattleLevel, Wave = int.MaxValue }.Start();
        // The previous battle may still be there.
        TestServer.RunSteadily(0.1f);
        // The pattern is also false while there is no battle manager, so the wait covers loading
        // too.
        RunUntil(static () => BattleManager.Instance is { FlightPhase: FlightPhase.InPlay });
    }

    static void Pause()
    {
        Begin();
        BattleScreen.Instance!.PauseButton!.Click();
    }

    static void LoseShip()
    {
        Begin();
        PlayerShip.Instance.Die(false);
        RunUntil(static () => BattleScreen.Instance!.ReviveDialog.IsOpen);
    }

    static void Lose()
    {
        Begin();
        // LoseShip has no bot and waits for the revive dialog after the same death. Here a bot
        // without revives is present before the ship dies, and the wait is for the end of the
        // battle.
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        run.IsPartOfSession = true;
        run.MaxRevives = 0;
        PlayerShip.Instance.Die(false);
        RunUntil(static () => BattleManager.HasEnded);
        TestServer.RunSteadily(5);
    }

    static void Win()
    {
        Begin();
        // The condition does the killing. It runs again before each frame, so enemies that appear
        // later are hit as well. ToArray keeps the loop valid if a death changes the collection.
        RunUntil(static () =>
        {
            foreach (Enemy enemy in Battlefield.Enemies.ToArray())
                enemy.TakePureDamage(int.MaxValue);
            return BattleManager.HasEnded;
        });
        TestServer.RunSteadily(5);
    }

    /// <summary>
    /// Tests the condition before each frame, so no time passes if it already holds. When time runs
    /// out it returns without an error, and the caller carries on in whatever state the game is in.
    /// </summary>
    static void RunUntil(Func<bool> condition)
    {
        for (float seconds = 0; seconds < MaxBattleSeconds && !condition(); seconds += Time.FrameSeconds)
            TestServer.RunSteadily(Time.FrameSeconds);
    }
}
