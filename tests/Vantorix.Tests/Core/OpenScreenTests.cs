/*
 * Looks for screens that go on showing old content. One test presses the buttons on each way from
 * home and compares the screen with the same one entered anew; the other lets further players act
 * through the test server while a page is open. Enter brings a page into a repeatable state, Press
 * carries out one action and closes what it opened, and Read lists the visible words and pictures.
 * Begin has to run before them, as it sets up the profile, the scripted input and the player's
 * means, while Dispose resets the static state.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public sealed class OpenScreenTests : IDisposable
{
    const int Level = 60, Stock = 50;

    static readonly DateTime Noon = new(2027, 2, 3, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>They show another page, or what chance has chosen.</summary>
    static readonly string[] Others = ["Tab", "Help", "/Spin/", "Card/Page/Upgrade"];

    /// <summary>The server keeps what he has there.</summary>
    static readonly HomeWay[] Served = [HomeWays.Clan, HomeWays.BossRush];

    /// <summary>They are about others, who do not wait for him.</summary>
    static readonly HomeWay[] Distant = [HomeWays.Friends, HomeWays.Mail, HomeWays.Leaderboard, HomeWays.Tournament, HomeWays.WorldBoss];

    readonly ScriptedInput hand = new();
    TestServer? server;
    /// <summary>
    /// The clan stays 0 until LeadClan has run, which needs a server. The moves count the calls of
    /// Enter.
    /// </summary>
    int clan, moves;

    public void Dispose()
    {
        server?.Dispose();
        DeviceClock.Device = static () => DateTime.UtcNow;
        Input.Backend = null;
        World.Reset();
    }

    /// <summary>Somebody who can pay for whatever he sees.</summary>
    void Begin()
    {
        TestProfile.Begin(static () => Noon, server);
        Input.Backend = hand;
        SingletonObjects.MakePersistent<BackKey>("BackKey");
        TypicalPlayers.Become(Level);
        SyncDataUtil.SetNameUser("Pilot");
        ItemManager.countGoHome = 1;
        // The daily gift and earlier earnings are dealt with here, before a screen is read or a
        // button pressed.
        HomeController.CheckDailyGift(isHere: false);
        EarnedBefore.TakeGift();
        DecodeData.Set(GAMESTATE.GOLD, 900_000);
        DecodeData.Set(GAMESTATE.CRYSTAl, 9000);
        foreach (TypeRewardAll thing in new[] { TypeRewardAll.PIECE, TypeRewardAll.OVERLOAD_BALL, TypeRewardAll.TICKET_MINISHIP, TypeRewardAll.TECH_CORE, TypeRewardAll.BOSS_RUSH_COIN })
            Rewards.Grant(thing, Stock, TransactionSource.Cheat, null);
        for (int kind = 1; kind <= 10; kind++)
            ItemManager.AddEvolveStone(kind, Stock, null, TransactionSource.Cheat);
        if (server != null)
            LeadClan(server);
    }

    /// <summary>That of anna, who stays in it.</summary>
    void LeadClan(TestServer server)
    {
        // He has to be a member before anna can hand him the lead, so the order of these two
        // requests matters.
        clan = server.JoinClanOf("anna");
        server.AskClan<ClanBaseResponse>("anna", new ChangeRoleClanRequest { memberUserId = SyncUtils.GetDeviceId(), role = MemberType.LEADER });
    }

    /// <summary>Every button on the ways from home that brings or costs something.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_screen_on_which_something_was_done_shows_the_same_as_when_it_is_entered_anew(bool isServed)
    {
        List<string> wrong = [];
        // The server has to exist before Begin, which passes it to the profile and sets up the
        // clan only if there is one.
        if (isServed)
            server = new();
        Begin();
        // ToArray settles which ways are open before the first is tried, since Try begins a new
        // profile and spends from it.
        foreach (HomeWay way in (isServed ? Served : HomeWays.All.Except(Served).Except(Distant)).Where(static way => way.IsOpen).ToArray())
        {
            // A way with a scene of its own is loaded directly; the others have to be taken from
            // the home screen.
            Try(way.Name, way.Scene.Length > 0 ? () => Scenes.Load(way.Scene) : () =>
            {
                Scenes.Load("Home");
                Run(0.2f);
                way.Go();
            });
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Try(string name, Action open)
        {
            // Each way starts with a new profile, so that what was bought on one does not affect
            // the next.
            Begin();
            // What tells of itself on a first visit is over then.
            Enter(open);
            Enter(open);
            string[] fresh = Read();
            // Buttons searches the scene at each access. This is needed because entering the
            // screen again replaces its objects, so only the index is carried on.
            for (int i = 0; i < Buttons.Length; i++)
            {
                Button button = Buttons[i];
                string path = button.Transform.Path();
                if (Others.Any(path.Contains))
                    continue;
                string data = MGEncryptedData.GetDataString();
                // An action counts only if the saved data has changed as well, so a button that
                // merely opens and closes a popup is not one.
                bool isDone = Press(button) && MGEncryptedData.GetDataString() != data;
                string[] left = Read();
                // If nothing was done and nothing looks different, the screen can be used for the
                // next button as it is. Otherwise it is entered anew, also after a mere change of
                // page, which updates the reference without being reported.
                if (!isDone && left.SequenceEqual(fresh))
                    continue;
                Enter(open);
                fresh = Read();
                if (isDone && !left.SequenceEqual(fresh))
                    wrong.Add($"{name}: {path}: {Without(left, fresh)} -> {Without(fresh, left)}");
            }
        }
    }

    /// <summary>A letter, somebody who wants to join the clan, a member who needs something.</summary>
    [Fact]
    public void What_others_do_meanwhile_is_seen_by_who_looks_at_it()
    {
        server = new();
        Begin();
        (Action Open, Action Meanwhile)[] pages =
        [
            (static () =>
            {
                Scenes.Load("Home");
                Run(0.2f);
                PopupBoxInbox.Instance.Show();
            }, () => Ask("anna", new SendInboxRequest { data = new() { toUserId = SyncUtils.GetDeviceId(), name = "Anna", title = "Hello", text = "Hello" } })),
            (() => OpenClan(1), () => Ask("bert", new AskJoinClanRequest { clanId = clan })),
            (() => OpenClan(2), () => Ask("anna", new AskClanAidRequest { aidType = ClanAidType._2000_GOLD })),
        ];
        Assert.All(pages, page =>
        {
            Enter(page.Open);
            Run(1);
            string[] before = Rows();
            page.Meanwhile();
            // The page gets 32 seconds to learn of the change by itself; nothing is pressed or
            // entered meanwhile.
            for (int second = 0; second < 32; second++)
                Run(1);
            string[] left = Rows();
            Enter(page.Open);
            Run(1);
            Assert.Equal(Rows(), left);
            Assert.NotEqual(before, left);
        });

        static string[] Rows() => [.. GameObject.FindAll<ClanRow>().SelectMany(static row => row.GameObject.GetAllInChildren<Text>()).Select(static text => text.Value)];

        // A refused request would leave the page unchanged with good reason, so its success is
        // checked first.
        void Ask(string player, ClanRequest<ClanBaseResponse> request) => Assert.Equal(0, server.AskClan<ClanBaseResponse>(player, request).status);

        void OpenClan(int page)
        {
            Scenes.Load(HomeWays.Clan.Scene);
            Run(1);
            GameObject.FindAll<ClanHomeManager>().Single().tabs[page].button.Click();
        }
    }

    static void Run(float seconds) => TestServer.Run(seconds);

    /// <summary>
    /// The horizontal movement alternates between 1 and 0 from call to call, so the input differs
    /// from that of the previous visit.
    /// </summary>
    void Enter(Action open)
    {
        // While it moves nothing comes by itself.
        hand.Move(new Vector2(++moves % 2, 0));
        PopupManager.Instance.HideAllPopup();
        Run(0.5f);
        // Seeding just before opening gives each visit the same random choices, so that they do
        // not appear as differences.
        Rng.Seed(1);
        open();
        Run(1);
    }

    /// <summary>Says yes to what is asked, and closes all that has opened. False if it has led elsewhere, or only to another page.</summary>
    bool Press(Button button)
    {
        List<BasePopup> popups = PopupManager.Instance.popupStacks;
        // The list itself goes on changing as popups open and close, so a copy is needed to
        // compare with later.
        BasePopup[] before = [.. popups];
        (string scene, int changes) = (Scenes.Active, Changes);
        button.Click();
        Run(0.5f);
        bool isCovered = IsCovered();
        // Only a question that has newly opened on top is answered; one that was there before the
        // click is left alone.
        if (popups.Count > before.Length && popups[^1] is DialogConfirm question)
        {
            question.YesButton.Click();
            Run(0.5f);
        }
        Close();
        // Another thing may follow, and numbers rise.
        Run(isCovered || Changes != changes ? 3 : 0);
        // Closes what has appeared during the three seconds after the first round.
        Close();
        // A tab that only turns the page covers nothing and pays nothing, so it gives false. So
        // does a button after which another scene or other popups are open.
        return (isCovered || Changes != changes) && Scenes.Active == scene && popups.SequenceEqual(before);

        bool IsCovered() => popups.Count > before.Length || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;

        void Close()
        {
            // Ends after ten strokes, so a popup that ignores Escape cannot hold up the test, and
            // stops at once when the scene changes.
            for (int step = 0; step < 10 && Scenes.Active == scene && IsCovered(); step++)
            {
                hand.Strike(Key.Escape);
                Run(0.5f);
            }
        }
    }

    /// <summary>The number of the last thing that was given or paid.</summary>
    static int Changes => UpdateProfileBehaviour.instance.Recent.LastOrDefault()?.i ?? 0;

    static Button[] Buttons => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))];

    /// <summary>All words and pictures but for red dots, which are gone once one has looked, and for what only passes by, as time does.</summary>
    static string[] Read()
    {
        // A passing message would otherwise be read as part of the screen.
        ToastManager.instance.toastObj.SetActive(false);
        // Countdowns such as "1:02:03" are cut out of texts, and grey pictures are marked, so a
        // button that should have become unusable shows up as a difference. Sorting removes the
        // influence of the order in which objects are found, while repeated values are kept.
        return [.. GameObject.FindAll<Graphic>().Where(static shown => shown.IsActiveAndEnabled && shown.Color.A > 0).Select(static shown => shown switch
        {
            Text text => Regex.Replace(text.Value, @"\d+(:\d\d)+", ""),
            Image { Sprite: { } sprite } image when sprite.Name != "ui/badge" => $"{sprite.Name}{(image.Effects.Grey > 0 ? " (grey)" : "")}",
            _ => "",
        }).Where(static value => value != "").Order(StringComparer.Ordinal)];
    }

    /// <summary>
    /// Each entry of others removes just one equal entry, so repetitions count: "a", "a", "b"
    /// without "a" leaves "a | b".
    /// </summary>
    static string Without(string[] all, string[] others)
    {
        List<string> left = [.. all];
        foreach (string other in others)
            left.Remove(other);
        return string.Join(" | ", left);
    }
}
