namespace Vantorix.Tests;

public class SpecialMatchRulesTests : GameTest
{
    const int Ship = 4;
    const int UsualSkin = 1;
    const int MatchSkin = 3;
    const int Wing = 6;

    /// <summary>
    /// Checks the ship's skin and the wing in a match of this kind. After the match, both are as before.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, MatchSkin)]
    [InlineData(MatchKind.PvP1vs1Super, 0)]
    public void Match_uses_the_skin_and_the_wing_that_were_selected_for_matches(MatchKind kind, int skin)
    {
        EquippedLooks.SetSkin(Ship, UsualSkin);
        EquippedLooks.SetPvpSkin(Ship, MatchSkin);
        EquippedLooks.SetMatchWing(Wing);
        EquippedLooks.EquipForBattle(false);
        MatchTerms terms = new(kind);
        ProtectedData.Set(Ships.GetOwnedKey(Ship), 1);
        SpecialMatchRules.SelectShip(terms);
        Assert.Equal((Ship, MatchSkin), SpecialMatchRules.ShownShip);
        SpecialMatchRules.ApplyToBattle(terms);
        Assert.Equal((skin, Wing), (BattleSkins.GetSkin(Ship), BattleEquipment.Wing));
        SpecialMatchRules.Reset();
        Assert.Equal((UsualSkin, false), (BattleSkins.GetSkin(Ship), BattleEquipment.Wing == Wing));
        Assert.False(CurrentBattle.IsSuperLeagueMatch);
    }

    /// <summary>
    /// All players have the same strength there, which makes it the only fair match between a beginner and a far
    /// stronger player.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1Super, true)]
    [InlineData(MatchKind.PvP2vs2Super, false)]
    public void Friend_of_any_strength_can_join_a_super_league_duel_and_play_it_again(MatchKind kind, bool mayCome)
    {
        PlayerSession.CombatPower = 0;
        MatchTerms terms = new(kind, RoomCode: "600001");
        Assert.Equal(
            (mayCome, true, false),
            (
                RoomJoiner.GetRefusalReason(terms, null) == "",
                MatchOffer.GetClosedReason(terms) == "",
                MatchOffer.GetClosedReason(terms with { RoomCode = "" }) == ""
            )
        );
    }

    /// <summary>This includes players who do not own any yet.</summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, false)]
    [InlineData(MatchKind.PvP1vs1Super, true)]
    public void Super_league_allows_all_drones(MatchKind kind, bool allowsAll)
    {
        MatchLevelGenerator.Instance.CreateWaves(CombatPowerRange.Range2, isSurvival: false);
        MatchTerms terms = new(kind);
        SpecialMatchRules.ApplyToBattle(terms);
        Scenes.Load(MatchMode.GetMode(terms.Format).Scene);
        Run(0.1f);
        Assert.Equal(allowsAll ? GameNumbers.DroneCount : 0, BattleDrops.DroppableDroneCount);
    }

    [Theory]
    [InlineData(MatchKind.PvP1vs1, "PVP_PVP2")]
    [InlineData(MatchKind.PvP1vs3, "PVP_PVP4")]
    [InlineData(MatchKind.PvP2vs2, "PVP_PVPTeam")]
    [InlineData(MatchKind.Arena, "PVP_PVPArena")]
    public void Analytics_distinguish_the_kinds_of_matches(MatchKind kind, string name)
    {
        MatchLevelGenerator.Instance.CreateWaves(CombatPowerRange.Range2, isSurvival: false);
        MatchTerms terms = new(kind);
        MatchFlow.SearchOpponents(terms);
        Scenes.Load(MatchMode.GetMode(terms.Format).Scene);
        Run(0.1f);
        Assert.Equal(
            name,
            Assert.Single(AnalyticsManager.Instance.Events, static one => one.Name == "mode_start").Parameters[0].Value
        );
    }

    /// <summary>
    /// Compares the league, which sets the health of enemies, and the first boss between a new player and one who owns
    /// everything.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, false)]
    [InlineData(MatchKind.PvP1vs1Super, true)]
    [InlineData(MatchKind.PvP1vs1Champion, true)]
    public void Enemies_do_not_depend_on_combat_power_in_matches_where_all_players_are_equal(
        MatchKind kind,
        bool areEqual
    )
    {
        MatchLevelGenerator.CountPlayedMatch();
        int[] powers = [100_000, 2_000_000];
        MatchWave[] waves =
        [
            .. Enumerable
                .Range(1, MatchLevelGenerator.WavesPerBoss)
                .Select(static wave => new MatchWave(16, 1, wave == MatchLevelGenerator.WavesPerBoss, 1000)),
        ];
        (int League, int Boss) Meet(int power)
        {
            PlayerSession.CombatPower = power;
            MatchBattle.ApplyLevel(new(kind), waves, powers);
            return (MatchLevelGenerator.Instance.StrengthLevel, MatchLevelGenerator.Instance.Waves[^1].CampaignLevel);
        }
        Assert.Equal(areEqual, Meet(powers[0]) == Meet(powers[1]));
    }

    /// <summary>
    /// Simulated players replay what the bot reached in plain ships, so players without a better ship must not meet
    /// tougher enemies.
    /// </summary>
    [Theory]
    [InlineData(CombatPowerRange.Range1)]
    [InlineData(CombatPowerRange.Range3)]
    [InlineData(CombatPowerRange.Range6)]
    public void First_wave_of_a_match_is_tougher_only_for_a_ship_that_starts_strong(CombatPowerRange range)
    {
        EnemyHealthFloor Begin(int skin, int power) =>
            new(
                EnemyHealthFloor.CalculateFirepower(skin, power),
                [EnemyHealthFloor.CalculateFirepower(3, 4)],
                (int)range - 1
            );
        float Weakest(EnemyHealthFloor? begin)
        {
            TestProfile.CreatePlayer();
            GameRandom.Seed(1);
            MatchLevelGenerator levels = MatchLevelGenerator.Instance;
            levels.CreateWaves(range, isSurvival: false);
            levels.UseWaves(levels.Waves, range, (int)range - 1);
            Scenes.Load(MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1)).Scene);
            RunUntil(static () => LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
            MatchBattleManager.EnemyHealthFloor = begin;
            LevelManager.Instance.StartEndless();
            Dictionary<Enemy, float> met = [];
            for (int i = 0; i < 480; i++)
            {
                World.RunFrame();
                foreach (Enemy enemy in GameObject.FindAll<Enemy>())
                    met.TryAdd(enemy, enemy.Health);
            }
            MatchBattleManager.EnemyHealthFloor = null;
            return met.Values.Min();
        }
        float usual = Weakest(null);
        Assert.Equal(usual, Weakest(Begin(skin: 0, power: 0)));
        Assert.True(Weakest(Begin(skin: 3, power: 4)) > usual);
    }

    [Fact]
    public void Play_button_is_grey_for_match_offers_that_are_locked()
    {
        PlayerSession.CombatPower = SpecialMatchRules.MinPowerForSuperLeague - 1;
        ProtectedData.Set(SaveKeys.Gold, 900_000);
        ProtectedData.Set(SaveKeys.Crystals, 9000);
        MatchSetupPopup.Open(withFriends: false);
        MatchOfferPicker picker = MatchSetupPopup.Instance.OfferPicker;
        MatchOfferCard[] cells =
        [
            .. picker.CardParent.GetAllInChildren<MatchOfferCard>().Where(static cell => cell.GameObject.IsActive),
        ];
        Assert.Contains(cells, static cell => cell.LockIcon.IsActiveSelf);
        foreach (MatchOfferCard cell in cells)
        {
            cell.Button.Click();
            Assert.Equal(cell.LockIcon.IsActiveSelf, picker.StartButton.GameObject.Get<Image>()!.Effects.Grey > 0);
        }
    }

    [Fact]
    public void Invitation_to_a_friend_uses_the_bet_that_was_selected_before()
    {
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1, IsOnline: true));
        MatchSetupPopup.Open(withFriends: true);
        MatchSetupPopup table = MatchSetupPopup.Instance;
        foreach (
            MatchOfferCard cell in table
                .OfferPicker.CardParent.GetAllInChildren<MatchOfferCard>()
                .Where(static cell => cell.GameObject.IsActive)
        )
        {
            cell.Button.Click();
            table.FriendButtonParent.GetInChildren<FriendButton>()!.Get<Button>()!.Click();
            MatchTerms chosen = table.OfferPicker.Chosen.Terms;
            MatchTerms asked = MatchInvitePopup.Instance.OfferPicker.Chosen.Terms;
            Assert.Equal((chosen.Stake, chosen.Currency), (asked.Stake, asked.Currency));
        }
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void Match_screen_shows_whether_friends_are_online_and_free(bool isHere, bool flies, bool isFree)
    {
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1, IsOnline: isHere, IsInBattle: flies));
        MatchSetupPopup.Open(withFriends: true);
        Assert.Equal(
            isFree ? Localizer.Localize("match_setup_friends_free")
                : flies ? $"Ann · {Localizer.Localize("friends_in_battle")}"
                : Localizer.Localize("match_today_no_friends"),
            MatchSetupPopup.Instance.FriendsText.Value
        );
    }

    [Theory]
    [InlineData(false, 0, "text_noti_play_pvp1_first")]
    [InlineData(false, 900_000, "text_noti_play_pvp1_first")]
    [InlineData(true, 0, "match_needs_power")]
    [InlineData(true, 900_000, "")]
    public void Locked_matches_of_four_say_what_the_player_still_needs(bool hasPlayed, int power, string reasonKey)
    {
        if (hasPlayed)
            MatchRecords.MarkPlayed();
        PlayerSession.CombatPower = power;
        string reason = reasonKey == "" ? "" : Localizer.Localize(reasonKey, "70,000");
        MatchSetupPopup.Open(withFriends: false);
        foreach (HangarTab tab in MatchSetupPopup.Instance.FormatTabs.Skip(1))
        {
            // Until the previous message has been read, there is no other.
            Run(2);
            ToastManager.Instance.MessageText.Value = "";
            tab.Button.Click();
            Assert.Equal(reason, ToastManager.Instance.MessageText.Value);
        }
        Assert.All(new[] { MatchEntries.Four, MatchEntries.Teams }, entry => Assert.Equal(reason, entry.ClosedReason));
    }

    /// <summary>Players who choose quickly press the next button without checking where it is.</summary>
    [Fact]
    public void Buttons_of_the_match_screen_keep_their_positions_whatever_is_selected()
    {
        MatchRecords.MarkPlayed();
        PlayerSession.CombatPower = SpecialMatchRules.MinPowerForSuperLeague;
        MatchSetupPopup.Open(withFriends: false);
        MatchSetupPopup table = MatchSetupPopup.Instance;
        (double, double)[] Places()
        {
            RunFrames(60);
            return
            [
                .. table
                    .OpponentTabs.Concat(table.FormatTabs)
                    .Select(static tab => tab.Transform.Position)
                    .Append(table.StartButtonText.Transform.Position)
                    .Select(static at => (Math.Round(at.X, 2), Math.Round(at.Y, 2))),
            ];
        }
        (double, double)[] places = Places();
        foreach (HangarTab tab in table.FormatTabs.Append(table.OpponentTabs[1]).Concat(table.FormatTabs))
        {
            tab.Button.Click();
            Assert.Equal(places, Places());
        }
        Assert.True(table.FriendsPage.IsActive);
    }
}
