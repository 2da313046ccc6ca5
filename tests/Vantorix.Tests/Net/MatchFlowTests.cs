using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace Vantorix.Tests;

public class MatchFlowTests
{
    public MatchFlowTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(40);
    }

    [Fact]
    public void Over_a_match_nobody_has_a_place_before_his_face_is_there()
    {
        MatchPanel panel = Templates.Create("MG/MatchPanel").Get<MatchPanel>()!;
        World.Tick();
        Assert.All(panel.chips, static chip => Assert.False(chip.GameObject.ActiveSelf));
    }

    static void FlyUntilBertaLeaves(TestServer server, PVPType kind) => MeetBerta(server, kind).Say(new RoomWish(RoomDoor.Leave));

    /// <summary>They fly.</summary>
    static LiveVisitor MeetBerta(TestServer server, PVPType kind)
    {
        MatchFlow.Open(new(kind, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        berta.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(MatchFlow.Current!.State.id) }));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        return berta;
    }

    /// <summary>He has told a friend the code, who may be on his way.</summary>
    [Fact]
    public void Who_waits_with_a_code_is_there_again_after_a_cut()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        server.Restart();
        TestServer.RunUntil(static () => MatchFlow.Current!.State == MatchState.None);
        TestServer.RunUntil(static () => MatchFlow.Current!.State != MatchState.None);
        server.Visit(RoomDoor.Path, "berta").Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        TestServer.RunUntil(static () => MatchFlow.Current!.Seats.Count == 2);
        World.Reset();
    }

    /// <summary>Who has said yes does not come.</summary>
    [Fact]
    public void Whoever_waits_in_vain_to_fly_for_his_clan_is_told_so()
    {
        using TestServer server = new();
        server.Connect();
        server.Do<Vantorix.Server.Rooms>(static rooms => rooms.OpenFor(new(PVPType.PvP1vs1Clan), RoomLink.Version, "fight"));
        MatchFlow.Join("fight", PVPType.PvP1vs1Clan);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        server.Do<Vantorix.Server.Rooms>(static rooms => rooms.GiveUp("fight"));
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);
        World.Reset();
    }

    [Fact]
    public void Who_comes_into_another_network_in_flight_has_his_seat_again()
    {
        (double usual, MatchFlow.LongestPause) = (MatchFlow.LongestPause, 0.5);
        using TestServer server = new(matchPace: 4);
        using Line line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        MeetBerta(server, PVPType.PvP1vs1);
        line.ChangeNetwork();
        TestServer.RunUntil(static () => MatchFlow.Current!.HasNoLine);
        TestServer.RunUntil(static () => !MatchFlow.Current!.HasNoLine);
        Assert.Equal((MatchPhase.Flying, null), (MatchFlow.Current!.State.phase, MatchFlow.Current.Outcome));
        MatchFlow.LongestPause = usual;
        World.Reset();
    }

    /// <summary>The others take off without him, and he reads of a match that does not count.</summary>
    [Theory]
    [InlineData(false, "match_was_away")]
    [InlineData(true, "msg_load_game_timeout")]
    public void Who_was_not_there_when_a_match_took_off_reads_why(bool isLoading, string reason)
    {
        (double usual, MatchFlow.LongestPause) = (MatchFlow.LongestPause, 0.4);
        using TestServer server = new(matchPace: 10, matchPatience: 0.1);
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        // What he has staked is written down as his battle begins to load.
        if (isLoading)
            TestServer.RunUntil(static () => !Stakes.AllSettled);
        while (!(berta.Hear<RoomNews>(RoomDoor.RoomChanged).values!.TryGetValue(MatchState.Key, out JsonElement state) && state.Deserialize<MatchState>()!.phase == MatchPhase.Over))
        {
        }
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Assert.StartsWith(Words.Say(reason), MatchReason.Of(MatchFlow.Current!, MatchOutcome.CalledOff), StringComparison.Ordinal);
        MatchFlow.LongestPause = usual;
        World.Reset();
    }

    [Fact, Trait("Category", "Slow")]
    public void Whose_match_loads_as_the_server_itself_is_away_for_long_reads_of_no_absence()
    {
        using TestServer server = new(matchPace: 10, matchPatience: 0.5);
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        server.Visit(RoomDoor.Path, "berta").Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        server.Stop();
        TestServer.RunUntil(static () => MatchFlow.Current!.Left <= 0);
        server.Resume();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Assert.Equal(Words.Say("match_given_back"), MatchReason.Of(MatchFlow.Current!, MatchOutcome.CalledOff));
        World.Reset();
    }

    /// <summary>Over cards and the chat a result leads to many places. What lived on there would end the next battle with its pause, or call the player out of it.</summary>
    [Fact]
    public void Who_goes_from_a_result_to_the_clans_has_left_his_match()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        FlyUntilBertaLeaves(server, PVPType.PvP1vs1);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Assert.Equal((true, false), (GameManager.hasInstance, SocketManager.isCanPlay));

        MatchTalkView talk = GameObject.FindFirst<MatchTalkView>()!;
        talk.btnOpen.Click();
        EventBackButton.Instance.HandlerClick();
        Assert.Equal((false, false), (talk.choices.ActiveSelf, MatchFlow.Current == null));

        ClanHomeManager.ShowClans();
        TestServer.RunUntil(static () => Scenes.Active == "ClanHome");
        Assert.Equal((null, true), (MatchFlow.Current, SocketManager.isCanPlay));
        World.Reset();
    }

    /// <summary>It comes in mid-flight, and its buttons cost energy or the way to the others.</summary>
    [Fact]
    public void A_result_takes_no_press_before_one_sees_its_buttons()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        FlyUntilBertaLeaves(server, PVPType.PvP1vs1);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Button leave = GameObject.Find("MatchResult/Panel/Rows/Buttons/Leave")!.Get<Button>()!;
        ScriptedInput hand = new();
        Input.Backend = hand;
        World.Tick();
        EventBackButton.Instance.HandlerClick();
        // Who taps on and on has begun before it came.
        for (int tap = 0; tap < 5; tap++)
        {
            hand.Tap(leave.Place());
            TestShip.Run(0.2f);
        }
        TestShip.Run(1);
        Assert.NotNull(MatchFlow.Current);
        hand.Tap(leave.Place());
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        Input.Backend = null;
        World.Reset();
    }

    /// <summary>Where he was shown in flight it would cover how the match came out.</summary>
    [Fact]
    public void What_a_rival_says_at_the_end_stands_at_his_line_of_the_result()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        LiveVisitor berta = MeetBerta(server, PVPType.PvP1vs1);
        TalkBubble bubble = GameObject.FindFirst<MatchTalkView>()!.bubbles[0];
        berta.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [MatchTalk.Key] = JsonSerializer.SerializeToElement(new MatchTalk(1, MatchTalk.WellPlayed)) }));
        TestServer.RunUntil(() => bubble.GameObject.Active);
        berta.Say(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        TestShip.Run(0.2f);
        Assert.True(bubble.GameObject.Active);
        Assert.Contains(GameObject.FindAll<MatchSeatView>(), line => Math.Abs(line.Transform.Position.Y - bubble.Transform.Position.Y) < 0.01f);
        World.Reset();
    }

    [Fact]
    public void Who_waits_with_a_friend_hears_that_he_has_turned_back()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version, values: new() { [MatchCard.Key] = JsonSerializer.SerializeToElement(new MatchCard("Berta", 1, "", 1, 0, 0, 1, 0)) }));
        TestServer.RunUntil(static () => MatchFlow.Current!.Seats.Count == 2);
        berta.Say(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(static () => ToastManager.instance.isShowing);
        Assert.Equal(Words.Say("duel_Gone", "Berta"), ToastManager.instance.textToast.Value);
        World.Reset();
    }

    [Theory]
    [InlineData(PVPType.PvP1vs1Chat, ChatTab.World, true)]
    [InlineData(PVPType.PvP1vs1Chat, ChatTab.Clan, true)]
    [InlineData(PVPType.PvP1vs1, ChatTab.World, false)]
    public void Who_has_called_for_a_match_in_the_talk_is_back_there_after_it(PVPType kind, ChatTab page, bool isBack)
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        PopupChatSocket.Show(page);
        PopupManager.Instance.HideAllPopup();
        TestShip.Run(0.5f);
        MatchFlow.Open(new(kind, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        MatchFlow.Current!.AskToLeave();
        TestServer.RunUntil(static () => Scenes.Active == MatchHub.Scene && !WaitScene.isLoading);
        Assert.Equal(isBack, PopupChatSocket.isShowed);
        Assert.True(!isBack || PopupChatSocket.Instance.pages[(int)page].GameObject.Active);
        World.Reset();
    }

    /// <summary>Friends have a code. Whom an open call has brought together nobody would find again.</summary>
    [Theory]
    [InlineData(PVPType.PvPSocketInvite, true)]
    [InlineData(PVPType.PvP1vs1Chat, false)]
    public void Once_their_room_is_gone_only_friends_can_meet_again(PVPType kind, bool canMeet)
    {
        using TestServer server = new(matchPace: 20);
        server.Connect();
        FlyUntilBertaLeaves(server, kind);
        TestServer.RunUntil(static () => MatchFlow.Current!.MayWishAgain);
        bool isGone = false;
        MatchFlow.Current!.Changed.Add(() => isGone |= MatchFlow.Current.Left <= 0);
        TestServer.RunUntil(() => isGone);
        Assert.Equal(canMeet, MatchFlow.Current.MayWishAgain);
        World.Reset();
    }

    [Fact]
    public void Who_cannot_fly_again_reads_which_of_the_others_has_gone()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        MatchTerms terms = new(PVPType.PvP1vs3);
        MatchFlow.Search(terms);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        string[] names = ["Berta", "Carla", "Dora"];
        LiveVisitor[] rivals = [.. names.Select(name => server.Visit(RoomDoor.Path, name))];
        for (int i = 0; i < names.Length; i++)
            rivals[i].Say(new RoomWish(RoomDoor.Search, version: RoomLink.Version, seats: 4, filters: [(int)terms.kind], terms: terms, values: new() { [MatchCard.Key] = JsonSerializer.SerializeToElement(new MatchCard(names[i], 1, "", 1, 0, 0, 1, 0)) }));
        void Say(string key, object value) => Array.ForEach(rivals, rival => rival.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) })));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        string match = MatchFlow.Current!.State.id;
        Say(MatchWords.Ready, match);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        Say(MatchRun.Key, new MatchRun(1, match, 1, 0, 0, 0));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Over);
        rivals[1].Say(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(static () => !MatchFlow.Current!.MayWishAgain);
        MatchFlow.Current!.WishAgain();
        Assert.Equal(Words.Say("duel_Gone", names[1]), ToastManager.instance.textToast.Value);
        World.Reset();
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(3, "3")]
    public void Nobody_is_told_that_he_can_lose_more_points_than_he_has(int points, string loss)
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        DecodeData.Set(GAMESTATE.PVP_POINT, points);
        MatchTerms terms = new(PVPType.PvP1vs1);
        MatchFlow.Search(terms);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Search, version: RoomLink.Version, seats: 2, filters: [(int)terms.kind], terms: terms));
        TestServer.RunUntil(static () => GameObject.FindFirst<MatchRoom>() is { txtWin.Value: not "" });
        Assert.Equal(loss == "" ? "" : Words.Say("match_worth_lose", loss), GameObject.FindFirst<MatchRoom>()!.txtLose.Value);
        World.Reset();
    }

    /// <summary>Ships that rush by once more and always stop at the same one would only look like a draw.</summary>
    [Fact]
    public void Who_flies_again_with_a_drawn_ship_sees_no_other_draw()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        SpecialMatches.Hear(new() { enable = true, ontime = true, tillEndMs = 3_600_000 });
        MatchTerms terms = new(PVPType.PVP1vs1Random);
        MatchFlow.Search(terms);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Search, version: RoomLink.Version, seats: 2, filters: [(int)terms.kind], terms: terms));
        Assert.InRange(ShipsUntilLoading(), 2, 10);
        berta.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(MatchFlow.Current!.State.id) }));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        berta.Say(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(static () => MatchFlow.Current!.MayWishAgain);
        MatchFlow.Current!.WishAgain();
        Assert.Equal(1, ShipsUntilLoading());
        World.Reset();

        static int ShipsUntilLoading()
        {
            HashSet<Sprite?> seen = [];
            TestServer.RunUntil(() =>
            {
                if (GameObject.FindFirst<MatchRoom>()?.cards[0] is { taken.ActiveSelf: true } own)
                    seen.Add(own.ship.Sprite);
                return MatchFlow.Current!.State.phase == MatchPhase.Loading;
            });
            return seen.Count;
        }
    }

    /// <summary>Who has passed on a code often writes elsewhere meanwhile.</summary>
    [Fact]
    public void Who_waits_for_a_friend_at_another_window_is_called_when_he_has_come()
    {
        using TestServer server = new();
        server.Connect();
        List<string> heard = [];
        Outside.Notify = heard.Add;
        NotificationManager.IsWanted = true;
        _ = NotificationManager.Instance;
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        World.SetPaused(true);
        server.Visit(RoomDoor.Path, "berta").Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        TestServer.RunUntil(() => heard.Contains(Words.Say("match_all_here")));
        Outside.Notify = null;
        World.Reset();
    }

    /// <summary>The others' ships are often told of in the same moment. Only at the start of a flight the first ship's skill waits.</summary>
    [Theory]
    [InlineData(4, 3)]
    [InlineData(1, 5)]
    public void Of_attacks_that_come_at_once_only_the_first_reaches_the_player(int taken, int skill)
    {
        TypicalPlayers.Become(100);
        using TestServer server = new(matchPace: 2);
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs3, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor[] rivals = [.. new[] { "berta", "carla", "dora" }.Select(name => server.Visit(RoomDoor.Path, name))];
        void Say(string key, object value) => Array.ForEach(rivals, rival => rival.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) })));
        Array.ForEach(rivals, static rival => rival.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version)));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        string match = MatchFlow.Current!.State.id;
        Say(MatchWords.Ready, match);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        MatchRun run = new(1, match, 1, 0, 0, 1, ship: 2);
        Say(MatchRun.Key, run);
        bool Fly(int ship) => MatchFlow.Current!.Seats.Count(seat => !seat.IsMe && seat.Run.ship == ship) == rivals.Length;
        TestServer.RunUntil(() => Fly(2));
        (int begun, int heldOff) = (0, 0);
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        attacks.Announced.Add(_ => begun++);
        attacks.Blocked.Add(_ => heldOff++);
        Say(MatchRun.Key, run with { n = 2, ship = taken, skill = skill });
        Thread.Sleep(200);
        TestServer.RunUntil(() => Fly(taken));
        World.Tick();
        Assert.Equal((1, 2), (begun, heldOff));
        World.Reset();
    }

    /// <summary>A rival takes a ship whose skin attacks, and calls a drone that does.</summary>
    [Theory]
    [InlineData(PilotSquad.None, 0, false)]
    [InlineData(PilotSquad.Space, 1, false)]
    [InlineData(PilotSquad.Spirit, 1, false)]
    [InlineData(PilotSquad.Sniper, 0, true)]
    public void Squads_do_in_a_match_what_they_promise_for_it(PilotSquad squad, int heldOff, bool isQuick)
    {
        TypicalPlayers.Become(100);
        if (squad != PilotSquad.None)
        {
            int[] pilots = PilotBook.Of(squad).Members;
            Array.ForEach(pilots, static pilot => PilotManager.SetPilotUnlock(pilot, 1, PilotSource.NONE, null));
            PilotManager.SetSquadUnlock((int)squad, 1);
            PilotManager.SetCoPilotUsing(1, pilots[0]);
            PilotManager.SetPilotUsing(pilots[1]);
            PilotManager.SetCoPilotUsing(2, pilots[2]);
        }
        using TestServer server = new(matchPace: 2);
        server.Connect();
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        LiveVisitor rival = server.Visit(RoomDoor.Path, "berta");
        void Say(string key, object value) => rival.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) }));
        rival.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Loading);
        string match = MatchFlow.Current!.State.id;
        Say(MatchWords.Ready, match);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        MatchRun run = new(1, match, 1, 0, 0, 3, ship: 1);
        Say(MatchRun.Key, run);
        TestServer.RunUntil(static () => MatchFlow.Current!.Seats.Any(static seat => !seat.IsMe && seat.Run.ship == 1));
        (int begun, int stopped) = (0, 0);
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        attacks.Announced.Add(_ => begun++);
        attacks.Blocked.Add(_ => stopped++);
        Say(MatchRun.Key, run with { n = 2, ship = 7, skill = 3, drone = 12 });
        TestServer.RunUntil(() => begun + stopped == 2 && MatchFlow.Current!.Me!.Run.n > 0);
        Assert.Equal((heldOff, isQuick), (stopped, MatchFlow.Current!.Me!.Run.isQuick));
        World.Reset();
    }

    [Fact]
    public void Who_waits_for_a_race_and_goes_to_a_match_pays_for_one_of_them()
    {
        using TestServer server = new();
        server.Connect();
        SurvivalManager.Join(PvPSurvivalType.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => Scenes.Active == SurvivalManager.WaitingRoom);
        PopupChatSocket.Show(ChatTab.World);
        MatchFlow.Open(new(PVPType.PvP1vs1, code: "2"));
        TestServer.RunUntil(static () => Scenes.Active == MatchFlow.Room && MatchFlow.Current!.Me != null);
        Assert.Null(SurvivalManager.Current);
        TestServer.RunUntil(static () => PopupManager.Instance.popupStacks.Count == 0);
        Assert.NotNull(World.MustWait);
        // And back.
        SurvivalManager.Join(PvPSurvivalType.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        Assert.True(SurvivalManager.Current != null && World.MustWait != null);
        World.Reset();
    }

    /// <summary>It would stand open until the next start, and with it what comes back of a race that was called off.</summary>
    [Fact]
    public void Whoever_is_led_out_of_a_race_in_the_air_leaves_no_price_open()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        // It asks for all open prices as it connects.
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        SurvivalManager.Join(PvPSurvivalType.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => SurvivalManager.Current is { IsFlying: true });
        Assert.False(Stakes.AllSettled);
        ClanHomeManager.ShowClans();
        TestServer.RunUntil(static () => SurvivalManager.Current == null && Stakes.AllSettled);
        World.Reset();
    }

    /// <summary>He is put out of it while nobody answers, and no other line need break for him to be told.</summary>
    [Fact]
    public void Whose_question_how_his_match_ended_is_lost_in_a_cut_hears_it_after_that()
    {
        using TestServer server = new();
        server.Connect();
        Assert.True(Stakes.Take(new("m", ServerLink.Address, TrustedTime.Instance.UtcNow, 10)));
        server.Stop();
        Stakes.AskForOpenOnes();
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        server.Resume();
        TestServer.RunUntil(static () => Stakes.AllSettled);
        World.Reset();
    }

    /// <summary>He would pay for a race that flies without him, and be led into its battle.</summary>
    [Fact]
    public void Whoever_is_led_away_as_a_race_begins_pays_nothing_and_stays_where_he_is()
    {
        using TestServer server = new();
        server.Connect();
        SurvivalManager.Join(PvPSurvivalType.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => Scenes.Active == SurvivalManager.WaitingRoom);
        SurvivalManager.Current!.Room.roomStatus = RoomStatus.PLAYING;
        WaitScene.LoadScene("ClanHome");
        World.Tick();
        World.Tick();
        Assert.Equal(("ClanHome", true), (Scenes.Active, Stakes.AllSettled));
        World.Reset();
    }

    /// <summary>It takes every call and answers none. Whoever has asked for a friend's room could not even turn back.</summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Nobody_waits_forever_for_a_server_that_hangs()
    {
        using TestServer server = new();
        server.Connect();
        server.Stop();
        using TcpListener hanging = new(IPAddress.Loopback, int.Parse(server.Address.Split(':')[1], CultureInfo.InvariantCulture));
        hanging.Start();
        MatchFlow.Search(new(PVPType.PvP1vs1));
        List<TcpClient> calls = [];
        do
        {
            TestServer.Until(hanging.Pending);
            calls.Add(hanging.AcceptTcpClient());
            calls[^1].ReceiveTimeout = 30_000;
        }
        while (!new StreamReader(calls[^1].GetStream()).ReadLine()!.Contains(RoomDoor.Path));
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        World.Reset();
        calls.ForEach(static call => call.Dispose());
        hanging.Stop();
        server.Resume();
    }
}
