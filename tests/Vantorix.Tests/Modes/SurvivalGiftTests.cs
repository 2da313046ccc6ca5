/*
 * Checks the gifts of a survival race: their effect in battle, when they are offered and removed,
 * and what remains after the race. The tests enter a race with Fly or StartWaves before they use
 * SurvivalGifts.Current, and most hand over a gift with TakeGift instead of steering the ship to a
 * pickup. Lent equipment is written into BattleEquipment and BattleSkins, which also hold the
 * player's own choice, so loading "Home" has to restore it. The lotteries that pick gifts and
 * ships are tested without a race.
 */
using static Vantorix.Tests.TestRace;

namespace Vantorix.Tests;

/// <summary>The items that players find and borrow in a survival race.</summary>
public class SurvivalGiftTests : GameTest
{
    public SurvivalGiftTests() => TypicalPlayers.SetUpPlayer(40);

    /// <summary>In all other races, every ship starts without an evolve level.</summary>
    [Theory]
    [InlineData(SurvivalRaceKind.Survival30, 0, 1)]
    [InlineData(SurvivalRaceKind.SurvivalSquad, 3, 3)]
    public void Ships_use_their_own_evolve_level_only_in_squad_races(SurvivalRaceKind kind, int before, int after)
    {
        // Gives ship 1 an own evolve level of 3 in the save. RestoreOwnEquipment then copies it
        // into the battle equipment, so the race begins with a value that it has to reset or keep.
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 1, 3);
        SurvivalGifts.RestoreOwnEquipment();
        Fly(kind);
        Assert.Equal(before, BattleEquipment.EvolveStages[1]);
        // The gift has level 1. In the single race it raises the ship from 0 to 1, and in the
        // squad race the ship keeps its higher level of 3.
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 1 });
        Assert.Equal(after, BattleEquipment.EvolveStages[1]);
        // After either race the own level must be back. The frame gives the new scene the chance
        // to restore it.
        Scenes.Load("Home");
        World.RunFrame();
        Assert.Equal(3, BattleEquipment.EvolveStages[1]);
    }

    [Fact]
    public void Evolve_gift_never_lowers_the_evolve_level_of_a_ship_in_a_race()
    {
        Fly(SurvivalRaceKind.Survival30);
        // The higher level has to come first, because only then could the second gift lower it.
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 3 });
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 1 });
        Assert.Equal(3, PlayerShip.Instance.EvolveStage);
    }

    /// <summary>The ship's usual maximum does not apply there.</summary>
    [Fact]
    public void Power_display_of_a_race_shows_the_maximum_exactly_when_it_is_reached()
    {
        StartWaves();
        // Takes one gift more than there are levels, so the display is also checked when a further
        // gift arrives at the maximum. Comparing after every gift catches an "M" that appears too
        // early as well as one that comes too late.
        for (int taken = 0; taken <= WeaponPower.MaxLevel; taken++)
        {
            SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Power));
            Assert.Equal(PlayerController.Instance.Power.IsAtCap, PowerDisplay.Instance.LevelText!.Value == "M");
        }
    }

    [Theory]
    [InlineData(2, 1.2f, 0)]
    [InlineData(3, 1, 2)]
    public void Wings_lent_in_a_race_take_effect_at_once(int wings, float damage, float longer)
    {
        StartWaves();
        PlayerController ship = PlayerController.Instance;
        // Wing 1 provides the usual duration to compare with. Wing 2 then raises the damage to 1.2
        // and leaves the duration alone, while wing 3 adds 2 seconds and no damage. Nothing is run
        // in between, so the change must come from TakeGift itself.
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.SuperWing) { Wing = 1 });
        float usual = ship.SuperMode.SecondsBeforeClosing;
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.SuperWing) { Wing = wings });
        Assert.Equal((damage, usual + longer), (ship.SuperMode.WingDamageFactor, ship.SuperMode.SecondsBeforeClosing));
    }

    [Fact]
    public void Lent_items_are_returned_after_a_race_and_found_gold_and_crystals_are_kept()
    {
        // Skin 2 and evolve level 1 differ from what the race lends to ship 4, which is skin 3 and
        // level 3. Equal values would hide an item that was not returned.
        EquippedLooks.SetSkin(4, 2);
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 4, 1);
        // The evolve level was written straight into the save, so cached values are renewed before
        // the battle equipment is taken from them.
        SessionStart.RefreshCachedValues();
        SurvivalGifts.RestoreOwnEquipment();
        // Tuples compare by value, but an array inside one would compare by reference. The drone
        // skins are therefore joined into a string.
        object Chosen() =>
            (
                BattleSkins.GetSkin(4),
                BattleEquipment.EvolveStages[4],
                BattleEquipment.Wing,
                string.Join(' ', BattleEquipment.DroneSkins)
            );
        object before = Chosen();
        StartWaves();
        SurvivalGifts run = SurvivalGifts.Current!;
        Assert.Equal(1, PlayerController.Instance.CurrentShip);
        run.TakeGift(new(SurvivalGiftType.Skin) { Ship = 4, Skin = 3 });
        // A skin for another ship also changes to that ship, here from 1 to 4.
        Assert.Equal((4, 3), (PlayerController.Instance.CurrentShip, BattleSkins.GetSkin(4)));
        foreach (
            SurvivalGift gift in new SurvivalGift[]
            {
                new(SurvivalGiftType.Evolve) { EvolveStage = 3 },
                new(SurvivalGiftType.SuperWing) { Wing = 7 },
                new(SurvivalGiftType.DroneWithSkin) { Drone = 2 },
                new(SurvivalGiftType.Bomb),
                new(SurvivalGiftType.Shield),
                new(SurvivalGiftType.Card) { Card = new(SurvivalCardType.Damage, SurvivalCardLevel.Platinum) },
                new(SurvivalGiftType.Gold) { Amount = 300 },
                new(SurvivalGiftType.Crystal),
            }
        )
            run.TakeGift(gift);
        // The crystal gift sets no amount and counts as one.
        Assert.Equal((300, 1), (run.Gold, run.Crystals));
        // Makes sure that the gifts have changed something. Otherwise, the last check would pass
        // even if nothing were ever restored.
        Assert.NotEqual(before, Chosen());
        Scenes.Load("Home");
        World.RunFrame();
        Assert.Equal(before, Chosen());
    }

    [Fact]
    public void Gifts_of_the_next_wave_replace_those_that_were_not_taken()
    {
        StartWaves();
        // Nothing is taken in wave 2, so wave 3 meets three old gifts. If they stayed, there would
        // be six.
        for (int wave = 2; wave <= 3; wave++)
        {
            Run(2);
            SurvivalGifts.Current!.OfferGifts(wave);
            Run(1.5f);
            Assert.Equal(3, Battlefield.Pickups.OfType<SurvivalGiftPickup>().Count());
        }
    }

    [Fact]
    public void Gifts_disappear_when_the_race_is_over_although_the_ship_still_flies()
    {
        Fly(SurvivalRaceKind.Survival30);
        SurvivalGifts.Current!.OfferGifts(2);
        Run(1.5f);
        // Without this check, the empty list at the end could also mean that no gift had ever
        // appeared.
        Assert.NotEmpty(SurvivalGifts.Current.OfferedPickups);
        Leave();
        Run(1);
        // The living ship shows that the end of the race removed the gifts, and not the loss of
        // the ship.
        Assert.Equal((false, 0), (PlayerShip.Instance.IsDead, SurvivalGifts.Current!.OfferedPickups.Count));
    }

    /// <summary>Bullets, beams, homing missiles and drones.</summary>
    [Fact]
    public void Damage_card_increases_every_type_of_damage()
    {
        StartWaves();
        // Goes through the enum, so a newly added damage type is covered without a change here.
        static float[] Strike() =>
            [.. Enum.GetValues<DamageType>().Select(static kind => HitDamage.ApplyBonuses(100, kind))];
        float[] before = Strike();
        SurvivalGifts.Current!.TakeGift(
            new(SurvivalGiftType.Card) { Card = new(SurvivalCardType.Damage, SurvivalCardLevel.Platinum) }
        );
        // Compares the ratio and not the damage, because other bonuses may already apply to a
        // type. Platinum adds a fifth to each.
        Assert.All(Strike().Zip(before), static hit => Assert.Equal(1.2f, hit.First / hit.Second, 1e-3f));
    }

    /// <summary>Enemies are pooled, so most of them already existed before the card was taken.</summary>
    [Fact]
    public void Slowing_cards_also_affect_enemies_that_already_exist()
    {
        StartWaves();
        // The enemy has to exist before the cards are taken, since a later one could simply start
        // with the slower values.
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new(0, 4));
        World.RunFrame();
        foreach (SurvivalCardType card in new[] { SurvivalCardType.SlowBullets, SurvivalCardType.SlowEnemies })
            SurvivalGifts.Current!.TakeGift(
                new(SurvivalGiftType.Card) { Card = new(card, SurvivalCardLevel.Platinum) }
            );
        Assert.Equal((0.07f, 0.07f), (SlowdownTalents.TotalBulletSlowdown, SlowdownTalents.TotalJumpSlowdown));
    }

    [Fact]
    public void Every_gift_has_an_icon_and_a_text_and_every_trap_type_is_defined()
    {
        // Odd waves are drawn for the master league and even ones for the normal one, so the gifts
        // of both are covered.
        for (int wave = 1; wave <= 40; wave++)
        {
            foreach (SurvivalGift gift in new SurvivalGiftLottery(isMasterLeague: wave % 2 == 1).PickGifts(wave))
            {
                GiftLook look = GiftLook.Of(gift);
                Assert.True(
                    Sprite.Exists(look.Picture) && look.Label != LocalizationManager.MissingText,
                    $"{gift}: {look}"
                );
            }
        }
        // A trap type that is added to the enum but not to BattleTrap.All fails here.
        Assert.All(
            Enum.GetValues<TrapType>(),
            static trap => Assert.Contains(BattleTrap.All, known => known.Type == trap)
        );
    }

    [Fact]
    public void Strong_ships_come_later_for_players_who_have_won_races_today()
    {
        // Ships with higher numbers count as stronger. Four wins must lower the average by at
        // least half a number, a margin that keeps a tiny difference from passing.
        Assert.InRange(AverageShip(wins: 4), 1, AverageShip(wins: 0) - 0.5);

        static double AverageShip(int wins)
        {
            // Both calls use the same seed, so that the wins are what makes the difference. The
            // argument of the pick runs from 1 to 8, with a thousand draws for each value.
            GameRandom.Seed(1);
            SurvivalShipLottery lottery = new(isMasterLeague: false, wins, handicap: 0);
            return Enumerable.Range(0, 8000).Average(draw => lottery.PickShipWithoutSkin(1 + draw % 8)!.Ship);
        }
    }
}
