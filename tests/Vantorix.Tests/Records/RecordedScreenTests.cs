namespace Vantorix.Tests;

/// <summary>
/// Compares what three typical players read on all screens with a record, and what changes there when they press the
/// buttons.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedScreenTests : IDisposable
{
    const int RichPlayerLevel = 100;
    const int ShopWindowCount = 34;

    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);

    public void Dispose()
    {
        Input.Source = null;
        Record.EndGame();
    }

    void Begin(int level)
    {
        Record.BeginGame(level);
        visitor.Begin();
        SessionNotices.HomeVisitCount = 1;
        ScreenVisitor.StartEvents(Record.Noon);
        if (level == RichPlayerLevel)
            ScreenVisitor.MakeRich();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(RichPlayerLevel)]
    public void Screens_look_as_recorded(int level)
    {
        Record record = new($"screens/level {level}");
        Begin(level);
        foreach ((string name, Action open) in level == RichPlayerLevel ? [.. Screens, .. RichScreens] : Screens)
        {
            Begin(level);
            record.Add(name, [.. Visit(open)]);
        }
        Begin(level);
        foreach (Action open in Popups.Concat(ShopWindows))
        {
            visitor.Enter(open);
            if (PopupManager.Instance.OpenPopups.LastOrDefault() is { } popup)
            {
                List<string> rows = ScreenText.ReadRows(popup.Transform);
                record.Add(rows[0].Split(Record.Separator)[0], [.. rows, ScreenText.DescribePictures()]);
            }
        }
        record.AssertUnchanged();
    }

    (string Name, Action Open)[] Screens =>
        [
            .. ScreenVisitor
                .OwnScreens.Select(way => (Name: way.TextKey, visitor.GetScreen(way).Open))
                .Concat(visitor.EventScreens)
                .Select(static way => (LocalizationManager.Instance.GetTextOrDefault(way.Name, way.Name), way.Open)),
            ("Home", static () => Scenes.Load("Home")),
            ("Map", static () => Scenes.Load("CampaignMap")),
            ("VIP", static () => Scenes.Load("Vip")),
        ];

    /// <summary>Test scenes in which the player owns even more of something.</summary>
    static (string Name, Action Open)[] RichScreens =>
        [
            ("Rich pilots", static () => Scenes.Load("RichPilots")),
            ("Rich fleet", static () => Scenes.Load("RichFleet")),
            ("Rich talents", static () => Scenes.Load("RichTalents")),
            ("Rich roguelite", static () => Scenes.Load("RichRoguelite")),
        ];

    /// <summary>Everything in the test scene for shops.</summary>
    static IEnumerable<Action> ShopWindows =>
        Enumerable
            .Range(0, ShopWindowCount)
            .Select(static i =>
                (Action)(
                    () =>
                    {
                        Scenes.Load("ShopRoom");
                        TestServer.RunSteadily(0.2f);
                        GameObject.FindFirst<ShopRoom>()!.GetAllInChildren<Button>()[i].Click();
                    }
                )
            );

    /// <summary>All popups that need nothing to be shown, or only a number.</summary>
    static IEnumerable<Action> Popups =>
        from type in typeof(BattleManager).Assembly.GetTypes()
        where type is { IsAbstract: false, BaseType.IsGenericType: true } && type != typeof(WaitingPopup)
        where type.BaseType!.GetGenericTypeDefinition() == typeof(SingletonPopup<>)
        let popup = type.BaseType!.GetProperty("Instance")!
        let needsNothing = type.GetMethod("Show", [])
        let show = needsNothing ?? type.GetMethod("Show", [typeof(int)])
        where show != null
        select (Action)(
            () =>
                show.Invoke(
                    show.IsStatic ? null : popup.GetValue(null),
                    needsNothing == null ? [Ships.FirstMergedShip] : null
                )
        );

    /// <summary>
    /// Returns what the player reads on a screen, and what is new there on a second visit, after each click on a button,
    /// and on the next day. Buttons that only open another screen are left out.
    /// </summary>
    IEnumerable<string> Visit(Action open)
    {
        visitor.Enter(open);
        string[] first = ScreenText.Read();
        visitor.Enter(open);
        string[] fresh = ScreenText.Read();
        List<string> lines = [.. first];
        AddChange("second visit", first, fresh);
        for (int i = 0; i < ScreenVisitor.Buttons.Length; i++)
        {
            Button button = ScreenVisitor.Buttons[i];
            if (button.Get<TooltipTarget>() != null)
                continue;
            string label = ScreenText.ReadRows(button.Transform).FirstOrDefault("a picture");
            string scene = Scenes.ActiveName;
            string data = SaveData.ToText();
            int[] owned = CountOwned();
            bool hasOpened = visitor.Press(button);
            // Numbers count up.
            TestServer.RunSteadily(1);
            string[] left = ScreenText.Read();
            bool hasActed = SaveData.ToText() != data;
            if (!hasActed && left.SequenceEqual(fresh))
                continue;
            if (Scenes.ActiveName == scene && (hasActed || !hasOpened))
                AddChange(label + DescribeGains(owned), fresh, left);
            visitor.Enter(open);
            fresh = ScreenText.Read();
        }
        DeviceClock.SystemClock = static () => Record.Noon.AddDays(1);
        visitor.Enter(open);
        AddChange("next day", fresh, ScreenText.Read());
        return lines;

        void AddChange(string reason, string[] before, string[] after)
        {
            string[] added = [.. after.Except(before)];
            if (added.Length > 0)
                lines.AddRange(added.Prepend($"=> {reason}"));
        }
    }

    static readonly RewardType[] Goods = [.. Enum.GetValues<RewardType>().Where(static id => id != RewardType.None)];

    static int[] CountOwned() => [.. Goods.Select(Rewards.GetOwnedAmount)];

    /// <summary>Lists what the player has got and paid.</summary>
    static string DescribeGains(int[] before) =>
        string.Concat(
            Goods
                .Zip(before, CountOwned())
                .Where(static row => row.Second != row.Third)
                .Select(static row => $"{Record.Separator}{row.Third - row.Second:+0;-0} {ItemInfo.Of(row.First).Name}")
        );
}
