namespace Vantorix.Tests;

[Trait("Category", "Slow")]
public sealed partial class FreeRewardTests : GameTest
{
    const int Level = 60;

    /// <summary>A date on which there are gift boxes, too.</summary>
    static readonly DateTime Noon = new(2027, 6, 24, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Everything except quest points, which the quests keep themselves.</summary>
    static readonly RewardType[] Goods =
    [
        .. Enum.GetValues<RewardType>().Except([RewardType.DailyQuestPoint, RewardType.WeeklyQuestPoint]),
    ];

    static readonly string[] SkippedButtons = ["Tab", "/Close", "/Home", "/Help", "/About", "/Next", "/Back"];

    readonly ScriptedInput hand = new();

    /// <summary>
    /// Covers every mode that opens from the home screen, every event, and every window that sells or draws items, on
    /// all their tabs.
    /// </summary>
    [Fact]
    public void Free_buttons_show_everything_that_they_grant_or_say_why_there_is_nothing()
    {
        List<string> wrong = [];
        HashSet<string> known = [];
        Begin("ShopRoom");
        foreach ((string name, string scene, Action open) in ScreenVisitor.FindPages())
            PressFreeButtons(name, () => Begin(scene), open, known, wrong);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// Clicks all buttons without a price, on all tabs. A window that can be reached in several ways is tested once.
    /// Returns the number of clicks that have granted something.
    /// </summary>
    int PressFreeButtons(string name, Action begin, Action open, HashSet<string> known, List<string> wrong)
    {
        int gifts = 0;
        Enter(0);
        for (int tab = 0, tabs = Math.Max(1, GameObject.FindAll<HangarTab>().Count); tab < tabs; tab++)
        {
            if (tab > 0)
                Enter(tab);
            for (int i = 0; i < Buttons.Length; i++)
            {
                Button[] buttons = Buttons;
                string path =
                    $"{buttons[i].Transform.GetPath()} {buttons[i].GameObject.GetInChildren<Text>()?.Value}, tab {tab}";
                if (SkippedButtons.Any(path.Contains) || !known.Add(path))
                    continue;
                int[] before = Owned;
                if (FindUnshownRewards(buttons[i]) is { } what)
                    wrong.Add($"{name}: {path}: {what}");
                gifts += Owned.Zip(before).Any(static good => good.First > good.Second) ? 1 : 0;
                // Many buttons only describe an item.
                ItemInfoPopup.Instance?.GameObject.DestroyNow();
                if (!Buttons.SequenceEqual(buttons))
                    Enter(tab);
            }
        }
        return gifts;

        void Enter(int tab)
        {
            begin();
            open();
            TestServer.Run(0.5f);
            Claim();
            GameObject.FindAll<HangarTab>().ElementAtOrDefault(tab)?.Button.Click();
            TestServer.Run(0.1f);
        }
    }

    void Begin(string scene, TestServer? server = null)
    {
        TestProfile.Begin(static () => Noon, server);
        Input.Source = hand;
        TypicalPlayers.SetUpPlayer(Level);
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        UnclaimedRewards.EndPeriodsAndTake();
        GameRandom.Seed(1);
        Scenes.Load(scene);
        Run(0.1f);
    }

    /// <summary>Buttons that can be clicked and show no price.</summary>
    static Button[] Buttons =>
        [
            .. GameObject
                .FindAll<Button>()
                .Where(static button =>
                    button.CanBeClicked(0)
                    && ButtonCurrencies.Get(button) == ""
                    && button.Get<Image>() is not { Effects.Grey: > 0 }
                    && button.GetInParent<ShopRoom>() == null
                    && button.GetInParent<TopBar>() == null
                ),
        ];

    int[] Owned =>
        [
            .. Goods.Select(id =>
                id switch
                {
                    RewardType.ClanGold => ClanWallet.UnsentGold + (Mate?.Member.ClanGold ?? 0),
                    RewardType.ClanPoint => Mate?.Member.ClanPoints ?? 0,
                    _ => Rewards.GetOwnedAmount(id),
                }
            ),
        ];

    /// <summary>Claims all open reward lists, and returns what they have shown.</summary>
    static Dictionary<RewardType, int> Claim()
    {
        Dictionary<RewardType, int> told = [];
        for (int step = 0; step < 10 && RewardPopup.HasInstance && RewardPopup.Instance.IsOpen; step++)
        {
            RewardPopup.Instance.ClickSkipReveal();
            foreach (
                RewardCard card in RewardPopup.Instance.ListCards.Where(static card =>
                    card.GameObject.IsActive && card.Amount > 0
                )
            )
                told[card.Reward] = told.GetValueOrDefault(card.Reward) + card.Amount;
            RewardPopup.Instance.ClickClaim();
            TestServer.Run(0.2f);
        }
        return told;
    }

    /// <summary>
    /// Clicks a button, and returns what it has granted without showing it. Null if everything was shown, or if the
    /// player has paid, because the new balance is then feedback enough.
    /// </summary>
    string? FindUnshownRewards(Button button)
    {
        const int MaxSteps = 40;
        UnclaimedRewards.EndPeriodsAndTake();
        int[] before = Owned;
        int taken = FreeRewardCounters.GetTotalTaken();
        string scene = Scenes.ActiveName;
        ToastManager.Instance.MessageText.Value = "";
        button.Click();
        TestServer.Run(0.2f);
        int[] gains = GetGains(before);
        if (
            Scenes.ActiveName != scene
            || gains.Any(static gain => gain < 0)
            || FreeRewardCounters.GetTotalTaken() == taken && gains.All(static gain => gain == 0)
        )
            return null;
        for (int step = 0; step < MaxSteps; step++)
        {
            if (
                ToastManager.Instance.MessageText.Value != ""
                || GameObject.FindFirst<ChestReveal>() is { GameObject.IsActive: true }
            )
                return null;
            if (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
                return CompareWithShown(before);
            TestServer.Run(0.2f);
        }
        return "without a word";
    }

    int[] GetGains(int[] before) => [.. Owned.Zip(before, static (now, then) => now - then)];

    /// <summary>Claims the open rewards, and returns which amounts differ from what the player got. Null if none.</summary>
    string? CompareWithShown(int[] before)
    {
        Dictionary<RewardType, int> shown = Claim();
        // The rest is shown later on the home screen.
        RewardList later = UnclaimedRewards.EndPeriodsAndTake() ?? new();
        foreach ((int id, int amount) in later.Ids.Zip(later.Amounts))
            shown[(RewardType)id] = shown.GetValueOrDefault((RewardType)id) + amount;
        string[] wrong =
        [
            .. Goods
                .Zip(GetGains(before))
                .Where(good => good.Second != shown.GetValueOrDefault(good.First) && !Rewards.IsUnlockable(good.First))
                .Select(good => $"{good.Second} {good.First}, shown {shown.GetValueOrDefault(good.First)}"),
        ];
        return wrong.Length == 0 ? null : string.Join(", ", wrong);
    }
}
