/*
 * Clicks the buttons without a price in the ways from home, the events and the shop's windows, and
 * expects each click to be answered. The test builds a list of places; Enter starts a new game and
 * opens one of them at a given tab, and Answers judges a single click. Paths already tried are
 * remembered across places. The clock, the input and the world are shared by the whole process, so
 * Dispose puts them back.
 */
namespace Vantorix.Tests;

public sealed class FreeAnswersTests : IDisposable
{
    const int Level = 60;

    /// <summary>The gift boxes are there, too.</summary>
    static readonly DateTime Noon = new(2027, 6, 24, 12, 0, 0, DateTimeKind.Utc);

    static readonly TypeRewardAll[] Goods = [.. Enum.GetValues<TypeRewardAll>()];

    /// <summary>The quests keep them.</summary>
    static readonly TypeRewardAll[] Points = [TypeRewardAll.DAILY_QUEST_POINT, TypeRewardAll.WEEKLY_QUEST_POINT];

    /// <summary>
    /// Buttons whose path contains one of these are skipped. The comparison respects case, so the
    /// ", tab 0" at the end of a path does not match "Tab".
    /// </summary>
    static readonly string[] Ways = ["Tab", "/Close", "/Home", "/Help", "/About", "/Next", "/Back"];

    readonly ScriptedInput hand = new();

    public void Dispose()
    {
        DeviceClock.Device = static () => DateTime.UtcNow;
        Input.Backend = null;
        World.Reset();
    }

    /// <summary>On every way from home, in each event and in each window that sells or draws, behind all tabs.</summary>
    [Fact]
    public void Whatever_is_free_shows_all_that_it_has_brought_or_says_why_nothing_came()
    {
        List<string> wrong = [];
        HashSet<string> known = [];
        Begin("ShopRoom");
        // Only the names are kept, because Enter loads the scene again and each button must then
        // be found anew.
        string[] windows = [.. GameObject.FindFirst<ShopRoom>()!.GetAllInChildren<Button>().Select(static button => button.Name)];
        (string Name, string Scene, Action Open)[] places =
        [
            .. HomeWays.All.Where(static way => way.Exists && way.IsOpen && way.IsWanted()).Select(static way => (way.Name, "EventsHome", (Action)way.Go)),
            .. EventWay.All.Select(static way => (way.Title, "EventsHome", way.Open)),
            .. windows.Select(static window => (window, "ShopRoom", (Action)(() => GameObject.FindFirst<ShopRoom>()!.Transform.Find(window)!.GameObject.Get<Button>()!.Click()))),
        ];
        foreach ((string name, string scene, Action open) in places)
        {
            Enter(0);
            int tabs = GameObject.FindAll<HangarTab>().Count;
            // A window without tabs is still gone through once, as tab 0.
            for (int tab = 0; tab < Math.Max(1, tabs); tab++)
            {
                if (tab > 0)
                    Enter(tab);
                // Buttons searches the scene at each access, so the index always refers to what is
                // on screen now.
                for (int i = 0; i < Buttons.Length; i++)
                {
                    // Many ways lead to the same window.
                    string path = $"{PathOf(Buttons[i].Transform)} {Buttons[i].GameObject.GetInChildren<Text>()?.Value}, tab {tab}";
                    if (Ways.Any(path.Contains) || !known.Add(path))
                        continue;
                    Button[] buttons = Buttons;
                    if (!Answers(Buttons[i]))
                        wrong.Add($"{name}: {path}");
                    // A click that opened, closed or replaced buttons would shift the index, so
                    // the place is entered again before going on.
                    if (!Buttons.SequenceEqual(buttons))
                        Enter(tab);
                }
            }

            void Enter(int tab)
            {
                Begin(scene);
                open();
                TestShip.Run(0.5f);
                Claim();
                GameObject.FindAll<HangarTab>().ElementAtOrDefault(tab)?.button.Click();
                TestShip.Run(0.1f);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    void Begin(string scene)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DeviceClock.Device = static () => Noon;
        TimeFromToGoogle.utcDif = 0;
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        Input.Backend = hand;
        TypicalPlayers.Become(Level);
        ItemManager.countGoHome = 1;
        HomeController.CheckDailyGift(isHere: false);
        EarnedBefore.TakeGift();
        // The same seed at each start makes the draws repeatable.
        Rng.Seed(1);
        Scenes.Load(scene);
        TestShip.Run(0.1f);
    }

    /// <summary>What can be pressed and names no price.</summary>
    static Button[] Buttons => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0) && PriceTag.KindsOn(button) == ""
        && button.Get<Image>() is not { Effects.Grey: > 0 } && button.GetInParent<ShopRoom>() == null && button.GetInParent<GoldInapp>() == null)];

    /// <summary>
    /// Climbs to the root and puts the names in order from there, as in "/Canvas/Window/Button". A
    /// missing parent ends the climb with an empty text.
    /// </summary>
    static string PathOf(Transform? at) => at == null ? "" : $"{PathOf(at.Parent)}/{at.GameObject.Name}";

    static int[] Owned => [.. Goods.Select(Rewards.Owned)];

    static void Claim()
    {
        // Closes reward windows that follow one another, but gives up after ten, so that one that
        // stays open cannot hang the test.
        for (int step = 0; step < 10 && UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen; step++)
        {
            UIRewardAll.instance.GoBack();
            TestShip.Run(0.2f);
        }
    }

    /// <summary>A price that was paid is answered by the number that grows.</summary>
    static bool Answers(Button button)
    {
        // Forty steps of 0.2 seconds give the game about eight seconds to answer.
        const int Longest = 40;
        int[] before = Owned;
        int watched = ItemManager.GetCountVideoReward();
        string scene = Scenes.Active;
        button.Click();
        TestShip.Run(0.2f);
        int[] brought = Gain();
        // No further sign is needed if the scene has changed, if something was paid, or if nothing
        // came and no video was counted. A gain or a counted video must be explained below.
        if (Scenes.Active != scene || brought.Any(static gain => gain < 0) || ItemManager.GetCountVideoReward() == watched && brought.All(static gain => gain == 0))
            return true;
        for (int step = 0; step < Longest; step++)
        {
            if (ToastManager.instance.isShowing || GameObject.FindFirst<ChestReveal>() is { GameObject.Active: true })
                return true;
            if (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen)
            {
                UIRewardAll.instance.ClickSkipAnim();
                // Read again, because goods may have arrived since the first look.
                brought = Gain();
                // Each visible card must name exactly what was gained: a card of 50 needs a gain
                // of 50. Cards with an active piece and the quest points are left out.
                return UIRewardAll.instance.itemReward.Where(static card => card.GameObject.Active && card.Amount > 0 && card.piece?.ActiveSelf != true && !Points.Contains(card.Id))
                    .All(card => brought[Array.IndexOf(Goods, card.Id)] == card.Amount);
            }
            TestShip.Run(0.2f);
        }
        return false;

        // The difference for each good since the click, in the order of Goods, and negative where
        // a price was paid.
        int[] Gain() => [.. Owned.Zip(before, static (now, then) => now - then)];
    }
}
