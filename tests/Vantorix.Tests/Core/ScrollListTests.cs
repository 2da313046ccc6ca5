/*
 * Fills an unlocked game with enough mail, friends, chat and clan requests to make lists overflow,
 * then visits many screens and scrolls what it finds there. On each tab, TestScrolling tries the
 * wheel, a drag and a wait on every overflowing list, and TestPages then switches between the tabs
 * that had such lists. Tabs and Lists search the current page anew at each access, so they must be
 * read after the page has opened. Faults are gathered in failures and reported together at the
 * end.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Scrolls the game's lists by wheel and by dragging, with a realistic number of rows.</summary>
public sealed class ScrollListTests : GameTest
{
    const int RowCount = 15;

    readonly ScriptedInput hand = new();
    readonly List<string> failures = [];
    /// <summary>
    /// Holds page, parent and list names across all places, so a list met again under another place
    /// is skipped.
    /// </summary>
    readonly HashSet<string> testedLists = [];

    /// <summary>
    /// Covers every tab of the screens reached from home, the match hub, the events, the shop and the clan.
    /// </summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Lists_scroll_and_keep_their_place()
    {
        using UnlockedGame game = new(new DateTime(2027, 2, 26, 12, 20, 0, DateTimeKind.Utc), isAtWar: true);
        FillLists(game);
        Input.Source = hand;
        (string Name, string Scene, Action? Open)[] places =
        [
            .. HomeEntries
                .All.Where(static way => way.IsNeeded())
                .Select(static way => (way.Name, "Home", (Action?)way.Open)),
            .. EventListEntry.All.Select(static way => (way.TitleKey, "EventsHome", (Action?)way.Open)),
            .. MatchEntries
                .All.Where(static way => !way.StartsMatch)
                .Select(static way => (way.FieldName, MatchHub.Scene, (Action?)way.OpenIfAllowed)),
            ("clan market", "Clan", static () => GameObject.FindFirst<ClanScreen>()!.ClickMarket()),
            ("clan awards", "Clan", static () => GameObject.FindFirst<ClanScreen>()!.ClickAwardList()),
            ("clan's boss", "ClanBoss", null),
            ("tour", ClanTourScreen.SceneName, static () => GameObject.FindFirst<ClanTourScreen>()!.ClickRankings()),
            ("battle of clans", ClanBattleScreen.SceneName, null),
            ("map", "CampaignMap", static () => CampaignMap.Instance!.ModeIntroduction.EndIntroduction()),
            ("new packs", "Home", ZorvaneShopPopup.Show),
            ("clan", "Home", static () => ClanInfoPopup.OpenClan(1)),
            ("pilots for a squad", "Home", static () => PilotSquadPopup.Instance.Show()),
            ("crew of the boss rush", "Home", static () => BossRushCraftPopup.Instance.Show(0)),
            ("matrix", "Home", static () => MatrixItemsPopup.Instance.Show()),
            ("golden ships", "Hangar", static () => GoldenShipPopup.Instance.Show(11)),
            ("tech", "Talent", static () => GameObject.FindFirst<TalentScreenTabs>()!.TechTabButton.Click()),
        ];
        foreach ((string name, string scene, Action? open) in places)
        {
            UnlockedGame.Enter(scene, open);
            // Some modes start their battle at once.
            if (BattleManager.HasInstance || BattleMode.FindByLoadingScene(Scenes.ActiveName) != null)
                continue;
            List<int> pages = [];
            // A screen without tabs still gets one pass, in which OpenTab finds nothing to click
            // and only lets the game run.
            for (int page = 0; page < Math.Max(1, Tabs.Length); page++)
            {
                OpenTab(page);
                foreach (ScrollRect list in Lists)
                    TestScrolling(name, list);
                if (Lists.Length > 0)
                    pages.Add(page);
            }
            TestPages(name, pages);
        }
        // Without this, a run that found no overflowing list at all would pass.
        Assert.NotEmpty(testedLists);
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>Scrolls each page to its end. The next page that is opened must begin at its top.</summary>
    void TestPages(string name, List<int> pages)
    {
        // Pairs each page with the next and the last with the first: pages 0, 2, 3 give 0 to 2, 2
        // to 3 and 3 to 0. A single page is paired with itself and dropped.
        foreach (
            (int from, int to) in pages
                .Zip(pages.Skip(1).Concat(pages.Take(1)))
                .Where(static turn => turn.First != turn.Second)
        )
        {
            OpenTab(from);
            (ScrollRect List, string Words)[] before = [.. Lists.Select(static list => (list, WordsOn(list)))];
            // This is the end in both directions: Y 0 is the bottom of a vertical list, X 1 the
            // far right of a horizontal one.
            foreach (ScrollRect list in Lists)
                list.ScrollPosition = new(1, 0);
            OpenTab(to);
            // Only a ScrollRect that both pages share can carry its position over. If its words
            // are unchanged, it still shows the same content and may stay where it was.
            failures.AddRange(
                before
                    .Where(static page =>
                        Lists.Contains(page.List) && WordsOn(page.List) != page.Words && !IsAtTop(page.List)
                    )
                    .Select(_ => $"{name}: page {to} is not scrolled to its top")
            );
        }
    }

    static void FillLists(UnlockedGame game)
    {
        game.Server.WriteSetting(
            "Mail",
            $"[{string.Join(',', Enumerable.Range(0, RowCount).Select(static i => $$"""{ "id": "{{i}}", "title": "Hello", "text": "Hello" }"""))}]"
        );
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        string me = ServerIdentity.GetDeviceId();
        int clan = game.Server.AskClan("anna", new ReadClanInfoRequest()).Clan!.Id;
        for (int i = 0; i < RowCount; i++)
        {
            string name = $"friend{i}";
            game.Server.SendMail("anna", me);
            game.Ask(name, new AskToJoinClanRequest { ClanId = clan });
            game.Server.RunInTurn<ChatChannels>(talks => talks.Post(ChatChannels.World, new(name, name, 1), "Hello"));
            game.Server.ConnectFriend(name).Follow(me);
        }
        // The requests arrive while the game runs, so the screens are not visited before all 15
        // are there.
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == RowCount);
    }

    static void OpenTab(int page)
    {
        Tabs.ElementAtOrDefault(page)?.Button.Click();
        TestServer.Run(0.5f);
    }

    /// <summary>
    /// Indexes count only the tabs that can be clicked, so a locked tab shifts those after it.
    /// </summary>
    static HangarTab[] Tabs =>
        [.. UnlockedGame.Page.GetAllInChildren<HangarTab>().Where(static tab => tab.Button.CanBeClicked(0))];

    /// <summary>The visible lists whose content does not fit.</summary>
    static ScrollRect[] Lists =>
        [
            .. UnlockedGame
                .Page.GetAllInChildren<ScrollRect>()
                .Where(static list => list.IsActiveAndEnabled && list.Content != null && HiddenIn(list) > 20),
        ];

    /// <summary>
    /// The var pattern always matches and merely names the difference. Content 900 high in a
    /// viewport of 600 gives 300; content that fits gives zero or less.
    /// </summary>
    static float HiddenIn(ScrollRect list) =>
        (list.Content!.Size - ViewportOf(list).Size) is var more && list.Vertical ? more.Y : more.X;

    static UIRect ViewportOf(ScrollRect list) => list.Content!.Transform.Parent!.GameObject.Get<UIRect>()!;

    /// <summary>
    /// ScrollPosition runs from 0 to 1, with Y 1 at the top but X 0 at the left, hence the opposite
    /// comparisons.
    /// </summary>
    static bool IsAtTop(ScrollRect list) =>
        list.Vertical ? list.ScrollPosition.Y > 0.99f : list.ScrollPosition.X < 0.01f;

    static string WordsOn(ScrollRect list) =>
        string.Join(
            ' ',
            list.GetAllInChildren<Text>()
                .Where(static text => text.IsActiveAndEnabled)
                .Select(static text => text.Value)
        );

    void TestScrolling(string name, ScrollRect list)
    {
        // Several screens show the same list, which needs to be tested only once.
        if (
            !testedLists.Add(
                $"{UnlockedGame.Page.Name}: {list.Transform.Parent!.GameObject.Name}/{list.GameObject.Name}"
            )
        )
            return;
        Vector2 gap = GapIn(list);
        ToMiddle();
        Vector2 before = list.ScrollPosition;
        // The pointer has to be over the list before the wheel turns.
        hand.Move(gap);
        hand.TurnWheel(new(0, 1));
        hand.RunSteps(10);
        Expect(list.ScrollPosition != before, "does not hear the wheel");
        ToMiddle();
        // The drag is diagonal, so it moves vertical and horizontal lists alike. The result is
        // compared with the same middle position as for the wheel.
        hand.Drag(gap, gap + new Vector2(50, 50), 0.2f);
        hand.RunSteps();
        Expect(list.ScrollPosition != before, "does not hear the hand");

        const float SecondsBetweenLooks = 11;
        ToMiddle();
        Vector2 place = list.Content!.AnchoredPosition;
        // Covers the list with a popup for a moment, then lets 11 seconds pass. The content may
        // end up less than 1 unit from its place, whatever was reloaded meanwhile.
        ConfirmPopup.Instance.Show("?");
        TestServer.Run(0.5f);
        ConfirmPopup.Instance.Hide();
        TestServer.Run(SecondsBetweenLooks);
        Expect((list.Content.AnchoredPosition - place).Length() < 1, "moves when it is read anew");

        void Expect(bool isRight, string fault)
        {
            // Records the fault instead of throwing, so the remaining checks and lists still run.
            if (!isRight)
                failures.Add($"{name}: {list.GameObject.Name} {fault}");
        }

        void ToMiddle()
        {
            // Starting from the middle leaves room to scroll either way. The frame lets the new
            // position take effect before it is read.
            list.ScrollPosition = new(0.5f);
            World.RunFrame();
        }
    }

    /// <summary>Returns a point in the list that is not on a row, or its centre if there is none.</summary>
    static Vector2 GapIn(ScrollRect list)
    {
        const int Steps = 300;
        Bounds window = ViewportOf(list).WorldBounds;
        // Any active graphic that receives clicks counts as a row, including buttons and icons
        // inside one.
        Bounds[] rows =
        [
            .. list.Content!.GameObject.GetAllInChildren<UIGraphic>()
                .Where(static part => part.IsActiveAndEnabled && part.ReceivesClicks)
                .Select(static part => part.Rect.WorldBounds),
        ];
        Vector2 from = list.Vertical ? new(window.Center.X, window.Min.Y) : new(window.Min.X, window.Center.Y);
        Vector2 way = list.Vertical ? new(0, window.Size.Y) : new(window.Size.X, 0);
        // Tries steps 30 to 269 of 300 along the scroll direction, which leaves out about a tenth
        // at either end. In a viewport 600 high, that is every 2 units from 60 to 538.
        Vector2 gap = Enumerable
            .Range(Steps / 10, Steps * 8 / 10)
            .Select(step => from + way * step / Steps)
            .FirstOrDefault(point => !Array.Exists(rows, row => row.Contains(point)), window.Center);
        // The search uses world coordinates, but the scripted pointer is moved in view
        // coordinates.
        return Canvas.ToView(list.Transform, gap);
    }
}
