/*
 * Checks matches against other players: equipment, who may join, the strength of enemies,
 * analytics and the screens for choosing a match. The class has no common set-up, so each test
 * creates a player and opens the data, in this order, and most then call GameStart.Register.
 * MatchTerms describes the kind of match and is handed to the league, the flow or the checks for
 * joining. Much of the state is static, above all in ItemManager, so values such as combat power
 * are set before the step that reads them.
 */
namespace Vantorix.Tests;

public class MatchLeagueTests
{
    const int Ship = 4;
    const int UsualSkin = 1;
    const int MatchSkin = 3;
    const int Wing = 6;

    /// <summary>
    /// Checks the ship's skin and the wing in a match of this kind. After the match, both are as before.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, MatchSkin)]
    [InlineData(PVPType.PvP1vs1Super, 0)]
    public void Match_uses_the_skin_and_the_wing_that_were_selected_for_matches(PVPType kind, int skin)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        // The two skins differ, so the test can tell which of them is in use.
        ItemManager.SetSkinActive(Ship, UsualSkin);
        ItemManager.SetSkinUsePvP(Ship, MatchSkin);
        ItemManager.SetWingUsePvP(Wing);
        ItemManager.CheckSkinUsePvP(false);
        MatchTerms terms = new(kind);
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(Ship), 1);
        MatchLeague.SelectShip(terms);
        // The skin selected for matches is shown for both kinds, even for the super league, where
        // the ship then flies with skin 0.
        Assert.Equal((Ship, MatchSkin), MatchLeague.ShownShip);
        MatchLeague.Enter(terms);
        Assert.Equal((skin, Wing), (ItemManager.SkinOf(Ship), ItemManager.indexSuperWing));
        // Leaving must bring back the usual skin and take off the wing that was worn only for the
        // match.
        MatchLeague.Leave();
        Assert.Equal((UsualSkin, false), (ItemManager.SkinOf(Ship), ItemManager.indexSuperWing == Wing));
    }

    /// <summary>
    /// All players have the same strength there, which makes it the only fair match between a beginner and a far
    /// stronger player.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1Super, true)]
    [InlineData(PVPType.PvP2vs2Super, false)]
    public void Friend_of_any_strength_can_join_a_super_league_duel_and_play_it_again(PVPType kind, bool mayCome)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        // The lowest possible power, so a demand for strength cannot be met by chance.
        ItemManager.combatPower = 0;
        MatchTerms terms = new(kind, code: "600001");
        // An empty text means that nothing is missing. The same terms without a code are refused,
        // so it is the friend's code that lifts the demand. In the team match, the offer is open
        // with a code, but joining the room is not.
        Assert.Equal(
            (mayCome, true, false),
            (
                RoomJoiner.MissingFor(terms, null) == "",
                MatchOffer.MissingFor(terms) == "",
                MatchOffer.MissingFor(terms with { code = "" }) == ""
            )
        );
    }

    /// <summary>This includes players who do not own any yet.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, 0)]
    [InlineData(PVPType.PvP1vs1Super, GameNumbers.MAX_DRONE)]
    public void Super_league_allows_all_drones(PVPType kind, int drones)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PvPLevelGenerator.Instance.CreateLevelData(CPRange.Range_2, isSurvival: false);
        MatchTerms terms = new(kind);
        // Entering comes before the scene is loaded, because it decides which drones are available
        // there. A new player has none in a usual match and the full number in the super league.
        MatchLeague.Enter(terms);
        Scenes.Load(MatchMode.Of(terms.Form).Scene);
        TestShip.Run(0.1f);
        Assert.Equal(drones, ItemManager.countAvailableMini);
    }

    [Theory]
    [InlineData(PVPType.PvP1vs1, "PVP_PVP2")]
    [InlineData(PVPType.PvP1vs3, "PVP_PVP4")]
    [InlineData(PVPType.PvP2vs2, "PVP_PVPTeam")]
    [InlineData(PVPType.PVPArena, "PVP_PVPArena")]
    public void Analytics_distinguish_the_kinds_of_matches(PVPType kind, string name)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        PvPLevelGenerator.Instance.CreateLevelData(CPRange.Range_2, isSurvival: false);
        MatchTerms terms = new(kind);
        // Goes through the search instead of entering directly. The terms given here must decide
        // the name that is reported once the scene runs.
        MatchFlow.Search(terms);
        Scenes.Load(MatchMode.Of(terms.Form).Scene);
        TestShip.Run(0.1f);
        // Single also fails if the start is reported twice.
        Assert.Equal(
            name,
            Assert.Single(AnalyticsManager.Instance.Events, static one => one.Name == "mode_start").Parameters[0].Value
        );
        World.Reset();
    }

    /// <summary>
    /// Compares the league, which sets the health of enemies, and the first boss between a new player and one who owns
    /// everything.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, false)]
    [InlineData(PVPType.PvP1vs1Super, true)]
    [InlineData(PVPType.PvP1vs1Champion, true)]
    public void Enemies_do_not_depend_on_combat_power_in_matches_where_all_players_are_equal(
        PVPType kind,
        bool areEqual
    )
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        PvPLevelGenerator.IncreaseMatchCount();
        int[] powers = [100_000, 2_000_000];
        // One full group of waves, of which only the last has a boss. That makes the last level
        // below the boss.
        PvPLevelData[] waves =
        [
            .. Enumerable
                .Range(1, PvPLevelGenerator.WavesPerBoss)
                .Select(static wave => new PvPLevelData(16, 1, wave == PvPLevelGenerator.WavesPerBoss, 1000)),
        ];
        (int League, int Boss) Meet(int power)
        {
            // Only the player's own power changes. The waves and the list of powers are the same
            // in both calls.
            ItemManager.combatPower = power;
            MatchFlow.ApplyLevel(new(kind), waves, powers);
            return (PvPLevelGenerator.Instance.League, PvPLevelGenerator.Instance.Levels[^1].L);
        }
        // In the usual match the results must differ, which also proves that the two powers are
        // far enough apart to matter.
        Assert.Equal(areEqual, Meet(powers[0]) == Meet(powers[1]));
    }

    /// <summary>
    /// Simulated players replay what the bot reached in plain ships, so players without a better ship must not meet
    /// tougher enemies.
    /// </summary>
    [Theory]
    [InlineData(CPRange.Range_1)]
    [InlineData(CPRange.Range_3)]
    [InlineData(CPRange.Range_6)]
    public void First_wave_of_a_match_is_tougher_only_for_a_ship_that_starts_strong(CPRange range)
    {
        // Builds the start from the strength of the player's own skin and power and a list with
        // that of skin 3 and power 4. The range counts from one and the last argument from zero.
        PVPStartHPController Begin(int skin, int power) =>
            new(PVPStartHPController.StrengthOf(skin, power), [PVPStartHPController.StrengthOf(3, 4)], (int)range - 1);
        // Returns the lowest health at which an enemy was first seen. The new player and the fixed
        // seed make the calls comparable, so only the given start can change the result.
        float Weakest(PVPStartHPController? begin)
        {
            TestProfile.CreatePlayer();
            MGEncryptedData.OpenWithoutBoot();
            GameStart.Register();
            Rng.Seed(1);
            PvPLevelGenerator levels = PvPLevelGenerator.Instance;
            levels.CreateLevelData(range, isSurvival: false);
            levels.UseLevels(levels.Levels, range, (int)range - 1);
            Scenes.Load(MatchMode.Of(MatchForm.Of(PVPType.PvP1vs1)).Scene);
            // Waits for the level to be preloaded, for at most 600 ticks.
            for (int i = 0; i < 600 && !(LevelManager.instanceExists && LevelManager.Instance.preloadCompleted); i++)
                World.Tick();
            // Must be set before StartEndless, so that the first wave already uses it.
            PvPGameManager.pvpStartHPController = begin;
            LevelManager.Instance.StartEndless();
            Dictionary<Enemy, float> met = [];
            for (int i = 0; i < 480; i++)
            {
                World.Tick();
                // TryAdd keeps the health from the first sight of an enemy. Later hits would
                // otherwise lower the result.
                foreach (Enemy enemy in GameObject.FindAll<Enemy>())
                    met.TryAdd(enemy, enemy.hp);
            }
            // The field is static and would carry over into the next call, or into another test.
            PvPGameManager.pvpStartHPController = null;
            return met.Values.Min();
        }
        float usual = Weakest(null);
        // A plain ship must get exactly the same enemies as a match without such a start.
        Assert.Equal(usual, Weakest(Begin(skin: 0, power: 0)));
        Assert.True(Weakest(Begin(skin: 3, power: 4)) > usual);
    }

    [Fact]
    public void Play_button_is_grey_for_match_offers_that_are_locked()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        // One point short of the power for the super league, so some offers are locked. Gold and
        // crystals are plentiful, to keep the bets affordable.
        ItemManager.combatPower = MatchLeague.SuperPower - 1;
        DecodeData.Set(SaveKeys.GOLD, 900_000);
        DecodeData.Set(SaveKeys.CRYSTAl, 9000);
        UIMatchTable.Open(isFriend: false);
        OfferPicker picker = UIMatchTable.Instance.picker;
        OfferCell[] cells =
        [
            .. picker.cells.GetAllInChildren<OfferCell>().Where(static cell => cell.GameObject.Active),
        ];
        // Without a locked offer, the loop would only check the buttons of open ones.
        Assert.Contains(cells, static cell => cell.padlock.ActiveSelf);
        foreach (OfferCell cell in cells)
        {
            cell.button.Click();
            Assert.Equal(cell.padlock.ActiveSelf, picker.btnGo.GameObject.Get<Image>()!.Effects.Grey > 0);
        }
    }

    [Fact]
    public void Invitation_to_a_friend_uses_the_bet_that_was_selected_before()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        // The friend must be known before the screen opens, since the test clicks on the face
        // shown there.
        DataStorage.followed.Add(new("ann", "Ann", 1, ol: true));
        UIMatchTable.Open(isFriend: true);
        UIMatchTable table = UIMatchTable.Instance;
        foreach (
            OfferCell cell in table
                .picker.cells.GetAllInChildren<OfferCell>()
                .Where(static cell => cell.GameObject.Active)
        )
        {
            cell.button.Click();
            // Opens the invitation, which has a picker of its own. Its bet and currency must
            // follow the offer that was just clicked, for each offer in turn.
            table.faces.GetInChildren<FriendFace>()!.Get<Button>()!.Click();
            MatchTerms chosen = table.picker.Chosen.Terms;
            MatchTerms asked = UIMatchInvite.Instance.picker.Chosen.Terms;
            Assert.Equal((chosen.bet, chosen.currency), (asked.bet, asked.currency));
        }
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void Match_screen_shows_whether_friends_are_online_and_free(bool isHere, bool flies, bool isFree)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DataStorage.followed.Add(new("ann", "Ann", 1, ol: isHere, b: flies));
        UIMatchTable.Open(isFriend: true);
        // Being free comes first, then a friend who is in a battle, who is named. With nobody
        // online, the text says that there are no friends.
        Assert.Equal(
            isFree ? Localizer.Localize("match_friends_free")
                : flies ? $"Ann · {Localizer.Localize("friends_fights")}"
                : Localizer.Localize("today_no_friends"),
            UIMatchTable.Instance.txtFriends.Value
        );
    }

    /// <summary>Players who choose quickly press the next button without checking where it is.</summary>
    [Fact]
    public void Buttons_of_the_match_screen_keep_their_positions_whatever_is_selected()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MatchGate.MarkPlayed();
        // Exactly the power that the super league asks for, one more than in the test of locked
        // offers.
        ItemManager.combatPower = MatchLeague.SuperPower;
        UIMatchTable.Open(isFriend: false);
        UIMatchTable table = UIMatchTable.Instance;
        (double, double)[] Places()
        {
            // Gives moving parts of the screen 60 ticks to come to rest. Rounding to two decimals
            // then hides tiny differences.
            for (int i = 0; i < 60; i++)
                World.Tick();
            return
            [
                .. table
                    .who.Concat(table.tabs)
                    .Select(static tab => tab.Transform.Position)
                    .Append(table.txtGo.Transform.Position)
                    .Select(static at => (Math.Round(at.X, 2), Math.Round(at.Y, 2))),
            ];
        }
        (double, double)[] places = Places();
        // Clicks all tabs, switches to friends, and clicks all tabs again, so each is tried on
        // both sides.
        foreach (HangarTab tab in table.tabs.Append(table.who[1]).Concat(table.tabs))
        {
            tab.button.Click();
            Assert.Equal(places, Places());
        }
        // Confirms that the switch to friends worked. Otherwise, the second round would have
        // repeated the first.
        Assert.True(table.forFriends.Active);
    }
}
