namespace Vantorix.Game;

/// <summary>
/// Manages the gifts of a survival race: three for each wave, of which the player can take one. Ships, skins, drones,
/// wings and cards are only lent, and returned when the scene ends.
/// </summary>
public sealed class SurvivalGifts : Component
{
    const float GiftHeight = 3.1f;
    const float DamagePerCardLevel = 0.05f;
    const int GoldPerCoin = 5;

    /// <summary>Horizontal positions of the gifts, used in random order.</summary>
    static readonly float[] GiftPositions = [-2.3f, 0, 2.3f];

    static SurvivalGifts? instance;

    /// <summary>Null outside a survival battle.</summary>
    public static SurvivalGifts? Current => instance.Exists() ? instance : null;

    /// <summary>Gifts of the current wave.</summary>
    public List<SurvivalGiftPickup> OfferedPickups { get; } = [];

    public List<SurvivalGift> TakenGifts { get; } = [];

    // Gold and crystals that the player keeps.
    public int Gold { get; private set; }
    public int Crystals { get; private set; }

    /// <summary>The kind of the evolve stone that was found; 0 for none.</summary>
    public int FoundStone { get; private set; }

    // 0 if the player does not have the card.
    public int SlowBulletCardLevel { get; private set; }
    public int SlowEnemyCardLevel { get; private set; }

    SurvivalGiftLottery giftLottery = null!;

    protected override void Wake()
    {
        instance = this;
        giftLottery = new(
            SurvivalMode.IsMasterLeague,
            SurvivalPricing.WinsToday,
            SurvivalGiftLottery.CalculateTodaysHandicap()
        );
    }

    protected override void OnDestroy() => RestoreOwnEquipment();

    /// <summary>Gives all ships the skins, wings and evolve stages back that the player has chosen for them.</summary>
    public static void RestoreOwnEquipment()
    {
        EquippedLooks.EquipForBattle(false);
        PlayerHangar.LoadEvolveStages();
    }

    /// <summary>Makes all ships plain: without skins, and without evolve stages.</summary>
    public static void MakeShipsPlain()
    {
        BattleSkins.TakeOffAll();
        ResetEvolveStages();
    }

    /// <summary>Resets the evolve stages, except in squad races, where players use their own.</summary>
    static void ResetEvolveStages()
    {
        if (SurvivalRace.Current is not { IsSquad: true })
            BattleEquipment.EvolveStages.Clear();
    }

    /// <summary>Shows the gifts of a wave, before its enemies arrive.</summary>
    public void OfferGifts(int wave)
    {
        RemoveOfferedGifts();
        SurvivalGift[] gifts = giftLottery.PickGifts(wave);
        float[] places = [.. GiftPositions.OrderBy(static _ => GameRandom.Fraction)];
        for (int i = 0; i < gifts.Length; i++)
            Pools
                .Spawn<SurvivalGiftRoulette>("Battle/SurvivalGiftRoulette", new(places[i], GiftHeight))
                .FlickerThenReveal(gifts[i]);
    }

    /// <summary>Removes all gifts on offer, also when the player is out of the race.</summary>
    public void RemoveOfferedGifts()
    {
        foreach (SurvivalGiftPickup gift in OfferedPickups.ToArray())
            gift.Despawn();
        OfferedPickups.Clear();
    }

    public void TakeGift(SurvivalGift gift)
    {
        TakenGifts.Add(gift);
        RemoveOfferedGifts();
        giftLottery.OnGiftTaken(gift);
        ApplyGift(gift);
        PowerDisplay.Refresh();
    }

    void ApplyGift(SurvivalGift gift)
    {
        PlayerController ship = PlayerController.Instance;
        switch (gift.Type)
        {
            case SurvivalGiftType.Power:
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.SuperWing:
                BattleEquipment.Wing = gift.Wing;
                ship.SuperMode.ApplyWingBonuses();
                ship.SuperMode.Start(0);
                break;
            case SurvivalGiftType.Ship or SurvivalGiftType.ShipWithoutSkin or SurvivalGiftType.Skin:
                SwitchShip(gift.Ship, gift.Skin);
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.Drone or SurvivalGiftType.DroneWithSkin:
                DroneController.SetSkin(gift.Drone, gift.Type == SurvivalGiftType.DroneWithSkin ? 1 : 0);
                DronePickup.AddDroneBesideShip(gift.Drone);
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.Bomb:
                BombAndShield.Instance.DetonateBomb(false);
                break;
            case SurvivalGiftType.Shield:
                BombAndShield.Instance.ActivateShield();
                break;
            case SurvivalGiftType.Trap:
                SurvivalRace.Current?.SendTrap(gift.Trap);
                break;
            case SurvivalGiftType.LittleGold or SurvivalGiftType.Gold:
                Gold += gift.Amount;
                break;
            case SurvivalGiftType.Crystal:
                Crystals += gift.Amount;
                break;
            case SurvivalGiftType.Evolve:
                // The ship may already have a higher stage.
                int currentStage = BattleEquipment.EvolveStages[ship.CurrentShip];
                ResetEvolveStages();
                BattleEquipment.EvolveStages[ship.CurrentShip] = Math.Max(currentStage, gift.EvolveStage);
                PlayerShip.Instance.Evolution.Start(true);
                break;
            case SurvivalGiftType.Card:
                ApplyCard(gift.Card!);
                break;
            case SurvivalGiftType.EvolveStone:
                FoundStone = gift.Stone;
                break;
        }
    }

    /// <summary>Adds the gold for a coin that an enemy has dropped.</summary>
    public void AddGoldForCoin() => Gold += GoldPerCoin;

    static void SwitchShip(int ship, int skin)
    {
        MakeShipsPlain();
        BattleSkins.SetSkin(ship, skin);
        PlayerShip.Instance.ChangeShipAndLimitPower(ship);
    }

    void ApplyCard(SurvivalCard card)
    {
        int level = (int)card.Level;
        switch (card.Type)
        {
            case SurvivalCardType.Power:
                PlayerController.Instance.Power.Raise(level);
                break;
            case SurvivalCardType.Damage:
                BattleManager.Instance.Stats.DamageBonus.AddBonus(
                    "SurvivalCard",
                    DamagePerCardLevel * level,
                    replace: true
                );
                break;
            case SurvivalCardType.SlowBullets:
                SlowBulletCardLevel = level;
                break;
            case SurvivalCardType.SlowEnemies:
                SlowEnemyCardLevel = level;
                break;
        }
    }
}
