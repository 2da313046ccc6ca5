/*
 * Checks what sets special matches apart: the looks and drones in use, who may join, the name sent
 * to analytics and the strength of enemies. Tests build MatchTerms for a kind of match and pass
 * them to the rules, and some then load the scene of that format. Rules, equipment and level
 * generator are static or shared, so waves and terms must be in place before the scene loads.
 */
namespace Vantorix.Tests;

public class SpecialMatchRulesTests : GameTest
{
    /// <summary>
    /// The two skins differ from each other and from 0, the skin in a super league match, so a
    /// mix-up shows in the result.
    /// </summary>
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
        // Equips the looks for an ordinary battle first, which gives Reset a state to return to.
        EquippedLooks.EquipForBattle(false);
        MatchTerms terms = new(kind);
        ProtectedData.Set(Ships.GetOwnedKey(Ship), 1);
        SpecialMatchRules.SelectShip(terms);
        // The ship is shown with the match skin in both cases, even where the battle itself then
        // uses skin 0.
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
        // Stands for the weakest possible player, so that any demand for strength would refuse
        // them.
        PlayerSession.CombatPower = 0;
        MatchTerms terms = new(kind, RoomCode: "600001");
        // An empty reason means that nothing stands in the way. The third value removes the room
        // code: without a room the same player is turned away, so it is the invitation that opens
        // the match.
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
        // The waves must exist before the scene of the match loads.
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
        // Single also demands that the event is sent exactly once. The name of the mode is its
        // first parameter.
        Assert.Equal(
            name,
            Assert
                .Single(AnalyticsManager.Instance.Events, static sent => sent.Name == "mode_start")
                .Parameters[0]
                .Value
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
        // Only the last of these waves is marked as a boss wave, and the comparison below reads
        // the level of that one.
        MatchWave[] waves =
        [
            .. Enumerable
                .Range(1, MatchLevelGenerator.WavesPerBoss)
                .Select(static wave => new MatchWave(16, 1, wave == MatchLevelGenerator.WavesPerBoss, 1000)),
        ];
        (int League, int Boss) Meet(int power)
        {
            // Both calls pass the same waves and the same pair of powers. Only the player's own
            // power differs, so a difference in the result must come from it.
            PlayerSession.CombatPower = power;
            MatchBattle.ApplyLevel(new(kind), waves, powers);
            return (MatchLevelGenerator.Instance.StrengthLevel, MatchLevelGenerator.Instance.Waves[^1].CampaignLevel);
        }
        // For an ordinary match, a difference in either the league or the boss is enough.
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
        // Only the player's own firepower varies. The one it is measured against always belongs to
        // skin 3 with power 4.
        EnemyHealthFloor Begin(int skin, int power) =>
            new(
                EnemyHealthFloor.CalculateFirepower(skin, power),
                [EnemyHealthFloor.CalculateFirepower(3, 4)],
                (int)range - 1
            );
        // Plays the start of a match and returns the lowest health with which an enemy appeared.
        // The new player and the fixed seed make the runs alike except for the floor.
        float Weakest(EnemyHealthFloor? begin)
        {
            TestProfile.CreatePlayer();
            GameRandom.Seed(1);
            MatchLevelGenerator levels = MatchLevelGenerator.Instance;
            levels.CreateWaves(range, isSurvival: false);
            levels.UseWaves(levels.Waves, range, (int)range - 1);
            Scenes.Load(MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1)).Scene);
            RunUntil(static () => LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
            // The floor is set once the waves are loaded and before they start, so that it already
            // applies to the first enemy.
            MatchBattleManager.EnemyHealthFloor = begin;
            LevelManager.Instance.StartEndless();
            Dictionary<Enemy, float> healthByEnemy = [];
            // Looks for new enemies in each of 480 frames. TryAdd keeps the first health seen, so
            // later damage does not lower the result.
            for (int i = 0; i < 480; i++)
            {
                World.RunFrame();
                foreach (Enemy enemy in GameObject.FindAll<Enemy>())
                    healthByEnemy.TryAdd(enemy, enemy.Health);
            }
            // The floor is static and has to be cleared for the next run.
            MatchBattleManager.EnemyHealthFloor = null;
            return healthByEnemy.Values.Min();
        }
        // Without a floor this gives the usual health. A plain ship must meet exactly the same, a
        // strong one more.
        float usual = Weakest(null);
        Assert.Equal(usual, Weakest(Begin(skin: 0, power: 0)));
        Assert.True(Weakest(Begin(skin: 3, power: 4)) > usual);
    }
}
