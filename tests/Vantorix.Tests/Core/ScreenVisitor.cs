using System.Reflection;

namespace Vantorix.Tests;

/// <summary>Opens the game's screens and presses their buttons, as a player does.</summary>
/// <param name="run">Runs the game for some seconds.</param>
sealed class ScreenVisitor(Action<float> run)
{
    /// <summary>How many of each thing a rich player owns.</summary>
    const int Stock = 50;

    /// <summary>Screens whose data is stored on the server.</summary>
    public static readonly HomeEntry[] ServerScreens = [HomeEntries.Clan, HomeEntries.BossRush];

    /// <summary>Screens that show other players, whose data changes at any time.</summary>
    static readonly HomeEntry[] OtherPlayersScreens =
    [
        HomeEntries.Friends,
        HomeEntries.Mail,
        HomeEntries.Leaderboard,
        HomeEntries.Tournament,
        HomeEntries.WorldBoss,
    ];

    /// <summary>They need a battle, a request, an item that has just been won, or a certain ship.</summary>
    static readonly Type[] PopupsWithConditions =
    [
        typeof(PausePopup),
        typeof(RetryOfferPopup),
        typeof(WaitingPopup),
        typeof(MatrixOfferPopup),
        typeof(MergedShipInfoPopup),
    ];

    readonly ScriptedInput hand = new();
    int moves;

    /// <summary>Takes over the pointer and the keyboard.</summary>
    public void Begin() => Input.Source = hand;

    /// <summary>Gives the player enough of everything that can be spent.</summary>
    public static void MakeRich()
    {
        ProtectedData.Set(SaveKeys.Gold, 900_000);
        ProtectedData.Set(SaveKeys.Crystals, 9000);
        foreach (
            RewardType item in new[]
            {
                RewardType.ShipPiece,
                RewardType.OverloadOrb,
                RewardType.DroneTicket,
                RewardType.TechCore,
                RewardType.BossRushCoin,
            }
        )
            Rewards.Grant(item, Stock, TransactionSource.Cheat, null);
        for (int kind = 1; kind <= 10; kind++)
            StoneStock.Add(kind, Stock, null, TransactionSource.Cheat);
    }

    /// <summary>The unlocked screens that only depend on the player himself.</summary>
    public static IEnumerable<HomeEntry> OwnScreens =>
        HomeEntries.All.Except(ServerScreens).Except(OtherPlayersScreens).Where(static entry => entry.IsUnlocked);

    public (string Name, Action Open) GetScreen(HomeEntry entry) =>
        (entry.Name, entry.Scene.Length > 0 ? () => Scenes.Load(entry.Scene) : () => OpenFromHome(entry.Open));

    void OpenFromHome(Action open)
    {
        Scenes.Load("Home");
        run(0.2f);
        open();
    }

    /// <summary>The events without a button of their own on the home screen, and the shop of the roguelite mode.</summary>
    public IEnumerable<(string Name, Action Open)> EventScreens =>
        EventListEntry
            .All.Where(static page =>
                page.IsRunning() && page.IsUnlocked && !HomeEntries.All.Any(entry => entry.TextKey == page.TitleKey)
            )
            .Select(page => (page.TitleKey, (Action)(() => OpenFromHome(page.Open))))
            .Append(("UniverseXShop", OpenUniverseXShop));

    void OpenUniverseXShop()
    {
        Scenes.Load("UniverseXHub");
        run(1);
        GameObject.FindFirst<UniverseXHubScreen>()!.ClickShop();
    }

    /// <summary>Starts all events, each with something to claim or to spend.</summary>
    public static void StartEvents(DateTime now)
    {
        EventRuns.MiniEventList =
        [
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new MiniEventInfo
                {
                    RunNumber = 1,
                    Kind = (int)kind,
                    IsEnabled = true,
                    EndTime = new DateTimeOffset(now.AddDays(9)).ToUnixTimeMilliseconds(),
                }),
        ];
        MilestoneRewards.CountSpentEnergy(1000);
        CampaignRecords.AddBossMedals(1000);
        EventCounters.AddDroneEventItems(1000);
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = new DateTimeOffset(now.AddDays(-1)).ToUnixTimeMilliseconds(),
                EndTime = new DateTimeOffset(now.AddDays(9)).ToUnixTimeMilliseconds(),
            }
        );
        foreach (RewardType coin in (RewardType[])[RewardType.EventCoin, RewardType.EventToken, RewardType.MatchCoin])
            Rewards.Grant(coin, 1000, TransactionSource.Cheat, null);
    }

    /// <summary>All popups that need nothing to be shown.</summary>
    public IEnumerable<(string Name, Action Open)> SimplePopups => FindPopups(maxArguments: 0);

    /// <summary>Returns the popups that need at most the number or the kind of an item to be shown.</summary>
    public IEnumerable<(string Name, Action Open)> FindPopups(int maxArguments) =>
        from type in typeof(BattleManager).Assembly.GetTypes()
        where type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsSubclassOf(typeof(BasePopup))
        where !PopupsWithConditions.Contains(type)
        let show = FindShow(type)
        where show != null && show.GetParameters().Length <= maxArguments
        select (type.Name, (Action)(() => OpenFromHome(() => Show(type, show))));

    /// <summary>Returns null if the popup must be told more than a number.</summary>
    static MethodInfo? FindShow(Type popup)
    {
        MethodInfo[] own =
        [
            .. popup.GetMethods().Where(static method => method.DeclaringType != typeof(BasePopup)).Where(IsShow),
        ];
        return own is []
            ? typeof(BasePopup).GetMethod(nameof(BasePopup.ShowOnTop))
            : own.Where(static method => method.Name is "Show" or "Open" && method.GetParameters().All(CanFill))
                .MinBy(static method => method.GetParameters().Length);

        static bool IsShow(MethodInfo method) =>
            method.Name.StartsWith("Show", StringComparison.Ordinal)
            || method.Name.StartsWith("Open", StringComparison.Ordinal);
    }

    static bool CanFill(ParameterInfo parameter) =>
        parameter.HasDefaultValue
        || parameter.ParameterType.IsEnum
        || parameter.ParameterType == typeof(int)
        || parameter.ParameterType == typeof(Action);

    static void Show(Type popup, MethodInfo show)
    {
        PropertyInfo instance = popup.GetProperty(
            "Instance",
            BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy
        )!;
        show.Invoke(show.IsStatic ? null : instance.GetValue(null), [.. show.GetParameters().Select(Fill)]);

        static object? Fill(ParameterInfo parameter) =>
            parameter.HasDefaultValue ? parameter.DefaultValue
            : parameter.ParameterType == typeof(int) ? 1
            : parameter.ParameterType == typeof(Action) ? static () => { }
            : Enum.GetValues(parameter.ParameterType).GetValue(0);
    }

    IEnumerable<(string Name, Action Open)> Loadouts =>
        from isEndless in new[] { false, true }
        select (
            isEndless ? "Endless loadout" : "Loadout",
            (Action)(
                () =>
                    OpenFromHome(() =>
                    {
                        CurrentBattle.Level = 1;
                        LoadoutPopup.Instance.Show(isEndless);
                    })
            )
        );

    /// <summary>The player's own screens, the events, all simple popups and the loadouts.</summary>
    public IEnumerable<(string Name, Action Open)> AllPlaces =>
        OwnScreens.Select(GetScreen).Concat(EventScreens).Concat(SimplePopups).Concat(Loadouts);

    /// <summary>
    /// Finds the unlocked pages of the home screen, the events and the windows of the shop, each with the scene from
    /// which it opens. The scene "ShopRoom" must be open.
    /// </summary>
    public static (string Name, string Scene, Action Open)[] FindPages() =>
        [
            .. HomeEntries
                .All.Where(static entry => entry.IsUnlocked)
                .Select(static entry => (entry.Name, "EventsHome", (Action)entry.Open)),
            .. EventListEntry.All.Select(static entry => (entry.TitleKey, "EventsHome", entry.Open)),
            .. GameObject
                .FindFirst<ShopRoom>()!
                .GetAllInChildren<Button>()
                .Select(static button => button.Name)
                .Select(static name => (name, nameof(ShopRoom), (Action)(() => FindWindow(name).Click()))),
        ];

    static Button FindWindow(string name) =>
        GameObject.FindFirst<ShopRoom>()!.Transform.Find(name)!.GameObject.Get<Button>()!;

    /// <summary>Name of the popup in front, or of the scene if no popup is open.</summary>
    public static string OpenPage =>
        PopupManager.Instance.OpenPopups.LastOrDefault()?.GetType().Name ?? Scenes.ActiveName;

    /// <summary>Whether the game shows a list of new rewards.</summary>
    public static bool HasOpenRewards => RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;

    /// <summary>Waits until the list of new rewards is complete, and returns its rows.</summary>
    public static List<string> ReadRewards(Action<float> run)
    {
        // The icons appear one by one, and the amounts count up.
        run(3);
        return ScreenText.ReadRows(RewardPopup.Instance.Transform);
    }

    /// <summary>Closes the reward lists, which open one after the other.</summary>
    public static void CloseRewards(Action<float> run)
    {
        while (HasOpenRewards)
        {
            RewardPopup.Instance.GoBack();
            run(0.2f);
        }
    }

    public void Enter(Action open)
    {
        // The home screen opens no popup by itself while the pointer is moving.
        hand.Move(new Vector2(++moves % 2, 0));
        PopupManager.Instance.HideAllPopups();
        CloseRewards(run);
        run(0.5f);
        GameRandom.Seed(1);
        open();
        run(1);
    }

    /// <summary>
    /// Presses a button, confirms any question and closes all popups that open. Returns false if it led to another
    /// screen or only changed the page.
    /// </summary>
    /// <param name="look">Runs before anything is confirmed or closed.</param>
    public bool Press(Button button, Action? look = null)
    {
        List<BasePopup> popups = PopupManager.Instance.OpenPopups;
        BasePopup[] before = [.. popups];
        string scene = Scenes.ActiveName;
        int changes = LastLogNumber;
        button.Click();
        run(0.5f);
        look?.Invoke();
        bool isCovered = IsCovered();
        if (popups.Count > before.Length && popups[^1] is ConfirmPopup question)
        {
            question.YesButton.Click();
            run(0.5f);
        }
        Close();
        // Another popup may follow, and numbers count up.
        run(isCovered || LastLogNumber != changes ? 3 : 0);
        Close();
        return (isCovered || LastLogNumber != changes) && Scenes.ActiveName == scene && popups.SequenceEqual(before);

        bool IsCovered() => popups.Count > before.Length || HasOpenRewards;

        void Close()
        {
            for (int step = 0; step < 10 && Scenes.ActiveName == scene && IsCovered(); step++)
                GoBack();
        }
    }

    public void GoBack()
    {
        hand.PressKey(Key.Escape);
        run(0.5f);
    }

    /// <summary>Number of the last entry in the profile log, which records everything gained or paid.</summary>
    public static int LastLogNumber => ProfileChangeLog.Instance.RecentChanges.LastOrDefault()?.SequenceNumber ?? 0;

    public static Button[] Buttons => [.. GameObject.FindAll<Button>().Where(static button => button.CanBeClicked(0))];
}
