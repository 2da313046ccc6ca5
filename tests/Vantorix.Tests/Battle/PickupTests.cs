/*
 * Drops pickups into battles and checks how they appear, fall, take effect, return to the pool and
 * survive the end of a battle. Drop spawns a pooled pickup and sets its type at once. Tests then
 * either call Collect to see the effect directly, or let Run pass battle time for movement, growth
 * and cooldowns. Results are read from shared state such as PlayerController.Instance,
 * Battlefield.Pickups and HuntProgress. BattleEnds pairs each way to end a battle with the scene
 * it needs, and WaysToEnd combines it with an open and a closed window.
 */
namespace Vantorix.Tests;

public class PickupTests : GameTest
{
    /// <summary>
    /// The type is set on every drop, because an object from the pool may have been something else
    /// before.
    /// </summary>
    static Pickup Drop(int kind, int skin = -1, float x = 0)
    {
        Pickup pickup = Pools.Spawn<Pickup>("Pickup", new Vector2(x, 3));
        pickup.SetType(kind, skin);
        return pickup;
    }

    [Fact]
    public void Each_kind_of_pickup_has_the_effect_that_it_shows()
    {
        TestBattle.Begin();
        PlayerController ship = PlayerController.Instance;
        // Both levels start at 0 so that the results are exact: 0 + 1 = 1 after the single
        // power-up, then 1 + 2 = 3 after the twin.
        ship.Power.Level = ship.Power.CollectedLevel = 0;
        Drop(Pickup.PowerUp).Collect();
        Assert.Equal(1, ship.Power.Level);
        Drop(Pickup.TwinPowerUp).Collect();
        Assert.Equal(3, ship.Power.Level);
        // One pickup has to do two things here: change to ship 3 and give that ship skin 3.
        Drop(Pickup.GetTypeForShip(3), skin: 3).Collect();
        Assert.Equal((3, 3), (ship.CurrentShip, BattleSkins.GetSkin(3)));
        Drop(Pickup.SuperMode).Collect();
        Assert.True(ship.SuperMode.IsActive);
        Assert.Empty(Battlefield.Pickups);
    }

    /// <summary>Pickups are pooled, and their last type must not matter.</summary>
    [Fact]
    public void Only_a_ship_pickup_does_not_replace_an_evolved_ship_at_once()
    {
        TestBattle.Begin();
        Drop(Pickup.PowerUp).Collect();
        // Five seconds outlast the 0.6 s below, so the lock has to end by its own delay and not
        // because the evolution is over.
        PlayerShip.Instance.Evolution.SecondsLeft = 5;
        Pickup ship = Drop(Pickup.GetTypeForShip(3));
        Assert.True(ship.IsLocked);
        Run(0.6f);
        Assert.False(ship.IsLocked);
        // The evolution is still active here, so a power-up that took over the type of the
        // despawned ship pickup would be locked.
        Pools.Despawn(ship.GameObject);
        Assert.False(Drop(Pickup.PowerUp).IsLocked);
    }

    /// <summary>Players shoot enemies with a gift icon first, so the booster has to wait for another enemy.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Booster_drops_once_and_does_not_replace_the_gift_that_an_enemy_carries(bool isSuper)
    {
        (ActiveBoosters.HasPowerBooster, ActiveBoosters.HasSuperBooster) = (!isSuper, isSuper);
        TestBattle.Begin(12);
        (int Dropped, bool IsOwed) Kill(EnemyDrop gift)
        {
            // Spawns and kills one enemy, then returns how many pickups lie on the field and
            // whether a booster is still waiting. The damage equals the health of 10, so one hit
            // is enough.
            Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 4));
            enemy.ApplyWaveData(
                new()
                {
                    Health = 10,
                    BulletSpeed = 4,
                    Kind = 3,
                    CarriedDrop = gift,
                }
            );
            enemy.StartInWave();
            enemy.TakePureDamage(10);
            return (Battlefield.Pickups.Count, ActiveBoosters.HasPowerBooster || ActiveBoosters.HasSuperBooster);
        }
        // The first enemy drops only its own gift, so the booster is still owed. The second
        // carries nothing and drops the booster. Nobody collects the pickups, so the count goes
        // from 1 to 2.
        Assert.Equal((1, true), Kill(EnemyDrop.PowerUp));
        Assert.Equal((2, false), Kill(EnemyDrop.None));
    }

    [Fact]
    public void Pickup_stays_within_reach_and_flies_into_the_ship()
    {
        TestBattle.Begin();
        Pickup pickup = Drop(Pickup.PowerUp, x: 3.8f);
        // The place is corrected from 3.8 to 3.6 while spawning, before any frame has run.
        Assert.Equal(3.6f, pickup.Transform.Position.X);
        int power = PlayerController.Instance.Power.Level;
        // The pickup at height 3 is already below this line, so it is drawn to the ship within the
        // next two seconds.
        pickup.AttractionStartY = 9;
        Run(2);
        Assert.Equal((power + 1, false), (PlayerController.Instance.Power.Level, pickup.GameObject.IsActive));
        // Only with the same object do the next checks mean anything: neither the flight nor the
        // speed of its last life may remain. Otherwise it would drift away from x = 3 in the next
        // half second.
        Assert.Same(pickup, Drop(Pickup.PowerUp, x: 3));
        Assert.Equal((false, Vector2.Zero), (pickup.IsFlyingToShip, pickup.Velocity));
        Run(0.5f);
        Assert.Equal(3, pickup.Transform.Position.X);
    }

    /// <summary>Also when it is reused from the pool. It is drawn before its first update.</summary>
    [Theory]
    [InlineData("Pickup")]
    [InlineData("GoldDrop")]
    public void Pickup_starts_invisibly_small_and_grows(string drop)
    {
        TestBattle.Begin();
        // The second life begins after a despawn, when the look still has the full size from the
        // first one unless it is reset.
        for (int life = 0; life < 2; life++)
        {
            GameObject pickup = Pools.Spawn(drop, new Vector2(0, 4));
            Transform look = pickup.Transform.Find("Look")!;
            Assert.Equal(0, look.LocalScale.Y);
            Run(0.3f);
            // The range allows for growth that is not quite finished after 0.3 s or goes slightly
            // too far.
            Assert.InRange(look.LocalScale.Y, 0.9f, 1.1f);
            Pools.Despawn(pickup);
        }
    }

    /// <summary>Pickups jump sideways, and some come from enemies that are just leaving the field.</summary>
    [Theory]
    [InlineData("QuestItemDrop", 2.6f)]
    [InlineData("EvolveStoneDrop", -2.6f)]
    [InlineData("LuckyPrizeDrop", 4.6f)]
    [InlineData("UniverseX/Pickups/Health", 2.6f)]
    public void Pickups_fall_to_a_place_that_the_ship_can_reach(string drop, float x)
    {
        TestBattle.Begin(30);
        // Twenty copies show the spread of the landing places rather than a single jump.
        GameObject[] fallen = [.. Enumerable.Range(0, 20).Select(_ => Pools.Spawn(drop, new Vector2(x, 3)))];
        // Drops without a UniverseXLuckyItem are skipped by the null check; those with one have
        // their jump started here.
        foreach (GameObject thing in fallen)
            thing.Get<UniverseXLuckyItem>()?.Jump(0);
        Run(2);
        // Holds for the prize from x = 4.6 too, which starts outside these limits and has to come
        // back in.
        Assert.All(fallen, static thing => Assert.InRange(thing.Transform.Position.X, -3.5f, 3.5f));
    }

    /// <summary>Battles without a window take only seconds of real time, but the cooldown is one of the battle.</summary>
    [Fact]
    public void Next_ship_drops_only_after_a_cooldown_which_a_refused_drop_does_not_restart()
    {
        TestBattle.Begin();
        int ship = Pickup.GetTypeForShip(1);
        // The first successful claim starts the cooldown, so the time is taken right after it.
        RunUntil(() => Pickup.TryClaimDrop(ship, false));
        double first = Time.Now;
        World.RunFrame();
        Assert.False(Pickup.TryClaimDrop(ship, false));
        // This wait makes a refused claim in each frame until one succeeds. If a refusal restarted
        // the cooldown, the wait would never end.
        RunUntil(() => Pickup.TryClaimDrop(ship, false));
        Assert.InRange(Time.Now - first, 2, 30);
    }

    [Fact]
    public void Pickups_drop_less_often_in_matches_of_players_who_have_won_much_today()
    {
        Assert.All(
            [Pickup.GetTypeForShip(1), Pickup.SuperMode, Pickup.PowerUp],
            static kind =>
            {
                // The three values have to rise strictly with the winnings of 0, 15 and 100. If
                // they do not, the message lists them.
                double[] cooldowns = [.. new[] { 0, 15, 100 }.Select(won => MeasureCooldown(kind, won))];
                Assert.True(cooldowns[0] < cooldowns[1] && cooldowns[1] < cooldowns[2], string.Join(' ', cooldowns));
            }
        );

        static double MeasureCooldown(int kind, int won)
        {
            // Each measurement needs a new player. Otherwise the winnings would add up, and the
            // third would count 15 + 100.
            TestProfile.CreatePlayer();
            StakeWinnings.AddResult(won, StakeCurrency.Crystal);
            TestBattle.Begin(scene: "TwoPlayerMatch");
            RunUntil(() => Pickup.TryClaimDrop(kind, false));
            double first = Time.Now;
            RunUntil(() => Pickup.TryClaimDrop(kind, false));
            return Time.Now - first;
        }
    }

    /// <summary>Players can forbid the merging in the hangar.</summary>
    [Theory]
    [InlineData(true, 14)]
    [InlineData(false, 9)]
    public void Both_parts_collected_one_after_the_other_create_the_merged_ship_if_the_player_wants_it(
        bool isWanted,
        int ship
    )
    {
        // Ship 14 is merged from ships 5 and 9. It is added to the owned ships in both cases, so
        // that only this setting makes the difference.
        Ships.SetMergingEnabled(14, isWanted);
        TestBattle.Begin();
        BattleDrops.OwnedMergedShips.Add(14);
        Drop(Pickup.GetTypeForShip(5)).Collect();
        // The hint appears after the first part already, but only if a merge can follow.
        Assert.Equal(
            (5, isWanted),
            (PlayerController.Instance.CurrentShip, GameObject.FindFirst<ShipMergeHint>()!.HintPanel.IsActive)
        );
        // With merging, 5 and 9 become 14. Without it, this is an ordinary change to ship 9.
        Drop(Pickup.GetTypeForShip(9)).Collect();
        Assert.Equal(ship, PlayerController.Instance.CurrentShip);
    }

    [Fact]
    public void Pilot_bubble_shows_the_icon_and_amount_of_what_was_found()
    {
        TestBattle.Begin();
        ShipSpeechBubble.ShowFoundReward(Rewards.FindIcon(RewardType.ShipPiece), 1);
        ShipSpeechBubble talk = GameObject.FindFirst<ShipSpeechBubble>()!;
        Assert.Equal("x1", talk.AmountText.Value);
        // The bubble of the first reward is still open, so its content has to be replaced. Larger
        // amounts are written with a thousands separator and without the x.
        ShipSpeechBubble.ShowFoundReward(Rewards.FindIcon(RewardType.Gold), 1500);
        Assert.Equal(("1,500", true), (talk.AmountText.Value, talk.Bubble.IsActive));
        Run(3.2f);
        Assert.False(talk.Bubble.IsActive);
    }

    [Theory]
    [InlineData("Campaign", 3, RewardType.ExtraLife, true)]
    [InlineData("Campaign", 4, RewardType.Shield, true)]
    [InlineData("TournamentBattle", 4, RewardType.Shield, false)]
    public void Lucky_life_or_shield_goes_to_the_stock_if_the_player_has_one_or_cannot_use_it(
        string scene,
        int kind,
        RewardType good,
        bool hasOne
    )
    {
        TestBattle.Begin(40, scene);
        // In the tournament the player has no shield yet, so only the kind of battle can send the
        // prize to the stock there. In the campaign, it goes there because the player already has
        // one.
        ActiveBoosters.HasExtraLife = ActiveBoosters.HasShield = hasOne;
        int owned = Rewards.GetOwnedAmount(good);
        LuckyPrizeDrop lucky = Pools.Spawn<LuckyPrizeDrop>("LuckyPrizeDrop", new Vector2(0, 3));
        lucky.PrizeIndex = kind;
        lucky.Collect();
        Assert.Equal(owned + 1, Rewards.GetOwnedAmount(good));
        // The prize also has to be listed among the rewards found in this battle, and only once.
        Assert.Equal([good], BattleScreen.Instance!.FoundRewards);
    }

    [Fact]
    public void Escape_pod_adds_up_the_time_of_all_visits_until_it_is_rescued()
    {
        TestShip ship = TestShip.CreateIdle();
        // The ship has to fly into the battle first.
        Run(1.5f);
        EscapePod pod = Templates.Create("Enemies/EscapePod").Get<EscapePod>()!;
        // A pod that does not sink stays at height -4, so only the place of the ship decides
        // whether it is near.
        pod.SinkSpeed = 0;
        Vector2 near = new Vector2(0.5f, -4);
        Vector2 far = Vector2.Zero;
        pod.Transform.Position = new Vector2(0, -4);
        // Near for 3 s, away for 4 s and near for 1.5 s must give 4.5 s. Time away neither counts
        // nor resets the sum.
        foreach ((Vector2 place, float seconds) in new[] { (near, 3f), (far, 4f), (near, 1.5f) })
        {
            ship.State.Transform.Position = place;
            Run(seconds);
        }
        Assert.Equal(4.5f, pod.SecondsNearShip, 0.1f);
        // The ship is still near, and this second completes the rescue: the pod is gone and leaves
        // exactly one pickup.
        Run(1);
        Assert.False(pod.Exists());
        Assert.Single(Battlefield.Pickups.OfType<Pickup>());
    }

    /// <summary>
    /// The keys continue the name of the test, as in "once the battle is won". Each action works
    /// only in its own kind of battle, so the scene belongs to it.
    /// </summary>
    static readonly Dictionary<string, (string Scene, Action End)> BattleEnds = new()
    {
        ["is won"] = ("Campaign", static () => BattleManager.Instance.OnFieldCleared()),
        ["is over by the clock"] = (
            "TournamentBattle",
            static () => BattleManager.Instance.TournamentResult.EndWithTournament()
        ),
        ["is won by a rival"] = ("TwoPlayerMatch", static () => MatchBattleEnd.EndBattle(MatchOutcome.Lost)),
    };

    public static TheoryData<string, bool> WaysToEnd
    {
        get
        {
            TheoryData<string, bool> all = [];
            foreach (string end in BattleEnds.Keys)
            {
                all.Add(end, false);
                all.Add(end, true);
            }
            return all;
        }
    }

    /// <summary>
    /// The ship leaves before the falling pickups reach it, and the player may close the window even sooner.
    /// </summary>
    [Theory, MemberData(nameof(WaysToEnd))]
    public void Falling_pickups_are_collected_automatically_once_the_battle(string end, bool isWindowClosed)
    {
        TestBattle.Begin(4, BattleEnds[end].Scene);
        // The item starts low and to the side, where the ship does not pick it up by itself.
        Pools.Spawn("QuestItemDrop", new Vector2(3, -6));
        BattleEnds[end].End();
        // No frame runs between the end of the battle and the quit, so the item must not depend on
        // a later update to be counted.
        if (isWindowClosed)
            World.Quit();
        else
            Run(3);
        Assert.Equal(1, HuntProgress.Items);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Falling_pickups_that_the_ship_misses_during_a_battle_are_lost(bool isWindowClosed)
    {
        TestBattle.Begin(4);
        // The same item at the same place as in the test above, but the battle goes on. Closing
        // the window must not become a way to collect it.
        Pools.Spawn("QuestItemDrop", new Vector2(3, -6));
        if (isWindowClosed)
            World.Quit();
        else
            Run(3);
        Assert.Equal(0, HuntProgress.Items);
    }

    /// <summary>The revive offer stays open longer than pickups take to fall.</summary>
    [Fact]
    public void Falling_pickups_wait_while_a_revive_is_offered()
    {
        TestBattle.Begin(4);
        GameObject[] fallen =
        [
            .. new[] { "QuestItemDrop", "Pickup", "DronePickup" }.Select(static kind =>
                Pools.Spawn(kind, new Vector2(2, 2))
            ),
            Templates.Create("Enemies/EscapePod"),
        ];
        fallen[3].Transform.Position = new Vector2(-2, -5);
        TestBattle.LoseShip();
        // Seven seconds are enough for all of them to leave the field, as the same wait after the
        // revive shows. They are still here only because they were held.
        Run(7);
        Assert.True(BattleScreen.Instance!.ReviveDialog.IsOpen);
        Assert.All(fallen, static thing => Assert.True(thing.Exists() && thing.IsActive));
        BattleManager.Instance.Revive();
        Run(7);
        // Pooled objects become inactive and others stop existing, so either counts as gone.
        Assert.All(fallen, static thing => Assert.False(thing.Exists() && thing.IsActive));
    }

    [Fact]
    public void Skin_of_a_lent_ship_is_reset_after_the_battle()
    {
        const int Lent = 5;
        TestBattle.Begin(5);
        Pickup pickup = Pools.Spawn<Pickup>("Pickup");
        pickup.SetType(Pickup.GetTypeForShip(10), Lent);
        pickup.Collect();
        Assert.Equal(Lent, BattleSkins.GetSkin(10));
        // The reset is checked in the next battle, where ship 10 has to be back at skin 0.
        Scenes.Load("Campaign");
        Run(1);
        Assert.Equal(0, BattleSkins.GetSkin(10));
    }
}
