namespace Vantorix.Tests;

/// <summary>What a fight against the clan's boss costs, if it takes place at all.</summary>
public sealed class ClanBossEntryTests : GameTest, IDisposable
{
    const int Pilot = 1;

    readonly TestServer server = new();

    public ClanBossEntryTests()
    {
        TypicalPlayers.SetUpPlayer(60);
        PilotManager.SetOwned(Pilot, true, PilotSource.None, null);
        PilotManager.SetCaptain(Pilot);
    }

    public void Dispose() => server.Dispose();

    /// <param name="flown">Number of today's fights against the clan boss.</param>
    void JoinClan(int flown = 0)
    {
        server.Connect();
        ProgressStore.SetPlayerName("Anna");
        server.CreateClan();
        for (int fight = 0; fight < flown; fight++)
            TestServer.SendAndWait(new StartClanBossFightRequest());
    }

    static void SendFightReports()
    {
        bool isTold = false;
        ClanBossFight.SendReports(() => isTold = true);
        TestServer.RunUntil(() => isTold);
    }

    /// <summary>
    /// The server has already counted the fight, so it must be told that it did not take place. The fourth fight of a
    /// day costs a crystal.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Closing_the_window_while_a_clan_boss_fight_loads_refunds_it(int flown)
    {
        JoinClan(flown);
        int free = TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft;
        PaidEntryTests.CloseWhileItLoads(FightClanBoss);
        server.Connect();
        SendFightReports();
        Assert.Equal(free, TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft);
    }

    /// <summary>
    /// The server has counted the first click, but its response was lost. The fourth fight of a day costs a crystal.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, true)]
    [InlineData(0, false)]
    [InlineData(3, false)]
    [InlineData(0, true, 1)]
    public void Clan_boss_fight_with_a_lost_response_is_paid_once_after_a_retry_and_otherwise_refunded(
        int flown,
        bool pressesAgain,
        int daysLater = 0
    )
    {
        JoinClan(flown);
        (int, int) Left() =>
            (
                Rewards.GetOwnedAmount(RewardType.Crystal),
                TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft
            );
        (int crystals, int free) = Left();
        OpenLoadout();
        StartClanBossFightRequest first = new()
        {
            Entry = free > 0 ? ClanBossEntry.Free : ClanBossEntry.Crystal,
            DealId = "first",
        };
        TestServer.SendAndWait(first);
        SaveData.SetString("ClanDeal", "boss " + Convert.ToBase64String(MessageFormat.Pack(first)));
        server.Clock.Move(TimeSpan.FromDays(daysLater));
        if (pressesAgain)
            LoadoutPopup.Instance.StartButton.Click();
        else
            Scenes.Load("Clan");
        TestServer.RunUntil(() => ClanDeal.OpenDeal.Length == 0 && BattleManager.HasInstance == pressesAgain);
        SendFightReports();
        Assert.Equal(
            !pressesAgain ? (crystals, free)
                : free > 0 ? (crystals, free - 1)
                : (crystals - 1, free),
            Left()
        );
    }

    /// <summary>
    /// The server can only refund a member's latest fight, and has not been told yet that this one did not take place.
    /// </summary>
    [Fact]
    public void Clan_boss_fight_that_did_not_take_place_is_refunded_before_the_next_one_is_counted()
    {
        JoinClan();
        int free = TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft;
        // Use up the daily limit, so that the server refuses the gold that is still owed.
        TestServer.SendAndWait(new CreditBoughtClanGoldRequest { Amount = 20_000 });
        ClanWallet.UnsentGold = ClanWallet.GoldPerPack;
        StartClanBossFightResponse unflown = TestServer.SendAndWait(new StartClanBossFightRequest());
        SaveData.SetString(
            "ClanBossReport",
            Convert.ToBase64String(
                MessageFormat.Pack(
                    new ReportClanBossDamageRequest
                    {
                        BossId = unflown.Boss.BossId,
                        FightNumber = unflown.FightNumber,
                        HasNotStarted = true,
                    }
                )
            )
        );
        bool isThere = false;
        ClanBossFight.EnterFight(ClanBossEntry.Free, () => isThere = true);
        TestServer.RunUntil(() => isThere);
        Assert.Equal(free - 1, TestServer.SendAndWait(new ReadClanBossRequest()).FreeFightsLeft);
    }

    /// <summary>
    /// Paying energy usually activates the pilots. This fight costs none, so they could keep the state of the last
    /// battle.
    /// </summary>
    [Fact]
    public void Pilots_take_part_in_a_free_extra_fight_against_the_clan_boss()
    {
        JoinClan(flown: 3);
        Scenes.Load("ClanBoss");
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanBossScreen>()
                is { BossPanel.IsActiveSelf: true, FreePlayButton.GameObject.IsActiveSelf: true }
        );
        GameObject.FindFirst<ClanBossScreen>()!.FreePlayButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal));
        Assert.Equal([Pilot], PlayerEnergy.PilotsAboard);
    }

    static void OpenLoadout()
    {
        Scenes.Load("ClanBoss");
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanBossScreen>() is { BossPanel.IsActiveSelf: true });
        GameObject.FindFirst<ClanBossScreen>()!.PlayButton.Click();
        Run(1);
    }

    static void FightClanBoss()
    {
        OpenLoadout();
        LoadoutPopup.Instance.StartButton.Click();
    }
}
