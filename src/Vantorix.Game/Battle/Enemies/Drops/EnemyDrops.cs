namespace Vantorix.Game;

/// <summary>The pickup that a wave has chosen for an enemy.</summary>
public enum EnemyDrop
{
    /// <summary>The wave has not chosen any.</summary>
    None = 0,
    PowerUp = 1,
    SuperMode = 2,
}

/// <summary>
/// Decides what an enemy leaves behind when it is killed. An enemy that visibly carries a power-up always drops it. All
/// others drop something with a chance of <see cref="Enemy.DropChancePercent"/>: the pickup that their wave has chosen,
/// or else a random ship or power-up.
/// </summary>
public sealed partial class EnemyDrops(Enemy enemy)
{
    /// <summary>The wave in which trial ships drop.</summary>
    const int TrialShipWave = 9;

    /// <summary>The levels in which a ship drops for a trial, if the player does not own it.</summary>
    static readonly (int Level, int Ship)[] TrialShips =
    [
        (9, 4),
        (17, 5),
        (25, 6),
        (33, 7),
        (41, 8),
        (57, 9),
        (70, 10),
    ];

    /// <summary>Chance in percent that a ship pickup is kept in the first wave, by ship.</summary>
    static readonly int[] ShipKeepChances = [100, 100, 100, 90, 80, 70, 60, 50, 40, 30];

    /// <summary>The power-up that the enemy visibly carries, and always drops.</summary>
    public EnemyDrop CarriedDrop;

    /// <summary>The pickup that the enemy drops if the random number allows a drop.</summary>
    public EnemyDrop PossibleDrop;
    public bool HasExtraChallengeGold;

    /// <summary>Whether the enemy has already dropped a pickup for another reason, and drops no second one.</summary>
    public bool HasDropped;

    /// <summary>
    /// Whether the enemy only drops something because the player has the expert item Scavenger. It makes drops more
    /// frequent, but the additional ones are always power-ups.
    /// </summary>
    public bool IsScavengerDrop;

    static BattleManager? Battle => BattleManager.Instance;

    static DropRules Rules => BattleMode.Current.DropRules;

    /// <summary>Whether killed enemies drop power-ups. Otherwise, none is marked as carrying one.</summary>
    static bool KillsDropPickups => Rules is { DropsFromKills: true, Pickups: PickupDrops.All };

    /// <summary>Whether the enemy carries a power-up, and is marked so that players can see it.</summary>
    internal bool HasPowerUp => CarriedDrop != EnemyDrop.None && KillsDropPickups;

    internal void ApplyWaveData(EnemyData data)
    {
        PossibleDrop = data.PossibleDrop;
        CarriedDrop = data.CarriedDrop;
        HasExtraChallengeGold = data.HasExtraChallengeGold;
    }

    /// <summary>Drops a pickup of this type, but not from the parts of a boss.</summary>
    public Pickup? Drop(int type)
    {
        if (Rules.Pickups == PickupDrops.None || (enemy.IsBossOrPart && !enemy.IsBoss))
            return null;
        Pickup pickup = Pools.Spawn<Pickup>("Pickup", enemy.Transform.Position);
        pickup.SetType(type);
        return pickup;
    }

    /// <summary>
    /// Drops the pickup of a killed enemy. A booster that the player has paid for takes its place, but not that of a
    /// power-up that the enemy carries.
    /// </summary>
    internal void DropPickup()
    {
        // A boss's helpers die when the scene ends. By then, the player may have chosen boosters for the next battle.
        if (Battle is not { Outcome: BattleOutcome.None })
            return;
        if (CanDropBooster && TryUseBooster())
            return;
        if (!enemy.CanDropPickup || enemy.IsPrizeCarrier || HasDropped || !KillsDropPickups)
            return;
        if (!TryDropTrialShip())
            DropByRules();
    }

    /// <summary>Drops the ship that players may try out in this level, unless they own it.</summary>
    public bool TryDropTrialShip()
    {
        if (CurrentTrial.HasDroppedShip || LevelManager.CurrentWaveNumber != TrialShipWave || !Rules.DropsBorrowedShips)
            return false;
        int ship = TrialShips.FirstOrDefault(static row => row.Level == BattleMode.Current.Level).Ship;
        if (ship == 0 || Ships.IsOwned(ship))
            return false;
        Drop(Pickup.GetTypeForShip(ship));
        CurrentTrial.HasDroppedShip = true;
        return true;
    }

    /// <summary>Drops the power-up that the enemy carries. An enemy without one may drop something by chance.</summary>
    public void DropByRules()
    {
        switch (CarriedDrop)
        {
            case EnemyDrop.PowerUp:
                Drop(Pickup.PowerUp);
                break;
            case EnemyDrop.SuperMode:
                Drop(Pickup.SuperMode);
                break;
            case EnemyDrop.None:
                DropByChance();
                break;
        }
    }

    /// <summary>
    /// Draws whether the enemy drops anything. If it does not, a ship that lacks power may still get some.
    /// </summary>
    void DropByChance()
    {
        float roll = GameRandom.Range(0f, 100);
        float chance = AddChanceBonus(enemy.DropChancePercent, PilotManager.GetBonus(PilotSkill.PowerUpDrop) * 0.01f);
        bool isDropDue = roll < chance;
        IsScavengerDrop = !isDropDue && roll < AddChanceBonus(chance, Battle?.Stats.PowerUpDropBonus.Total ?? 0);
        if (isDropDue)
            DropChosenOrRandomPickup(PossibleDrop, roll);
        else if (IsScavengerDrop)
            DropChosenOrRandomPickup(EnemyDrop.None, roll);
        else
            TryDropCatchUpPower();
    }

    /// <summary>Drops the pickup that the wave has chosen, or else a random one.</summary>
    /// <param name="roll">The random number from 0 to 100 that has allowed the drop.</param>
    void DropChosenOrRandomPickup(EnemyDrop choice, float roll)
    {
        if (Rules.OnlyPowerUps)
            TryDropPowerUp(isSuper: false);
        else if (choice is EnemyDrop.PowerUp or EnemyDrop.SuperMode)
            TryDropPowerUp(isSuper: choice == EnemyDrop.SuperMode);
        else if (roll < Rules.ShipPercent)
            TryDropShipOrPowerUp();
        else
            TryDropRandomPowerUp();
    }

    /// <summary>
    /// Raises a chance in percent by a share of itself, or of the usual 12% if that is more, so that a bonus matters
    /// even where little drops. A chance of 0 remains 0.
    /// </summary>
    internal static float AddChanceBonus(float chance, float share)
    {
        const int UsualChance = 12;
        return chance <= 0 ? chance : chance + share * Math.Max(chance, UsualChance);
    }

    public void TryDropPowerUp(bool isSuper)
    {
        int type = isSuper ? Pickup.SuperMode : Pickup.PowerUp;
        if (Pickup.TryClaimDrop(type, isFromRock: false))
            Drop(type);
    }

    /// <summary>
    /// Drops a ship or an ordinary power-up. Power-ups only drop while the player's ship lacks power, or if <see
    /// cref="IsScavengerDrop"/> is set.
    /// </summary>
    public void TryDropShipOrPowerUp()
    {
        if (TheShip.Controller is not { } ship || !BattleManager.HasInstance)
            return;
        int type = IsScavengerDrop ? Pickup.PowerUp : Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level);
        if (Rules.BossPickups != BossPickups.Ships)
            DiscardShipByWave(ref type);
        if (type == Pickup.Nothing || (Pickup.IsNormalShip(type) && !Rules.DropsShips))
            return;
        if (!Pickup.TryClaimDrop(type, isFromRock: false))
            return;
        bool isAllowed = type >= Rules.ShipTypes.First && type <= Rules.ShipTypes.Last;
        if (type != Pickup.PowerUp && !isAllowed)
        {
            TryDropPowerUp(isSuper: false);
            return;
        }
        Drop(type);
        if (type == Pickup.PowerUp)
            ShowScavengerEffect();
    }

    /// <summary>Discards some ship pickups: the stronger the ship, the later in a battle it drops.</summary>
    public static void DiscardShipByWave(ref int shipType)
    {
        if (!Pickup.IsNormalShip(shipType))
            return;
        int baseChancePerWave = Battle is { Mode.IsEndless: true } ? 15 : 20;
        float chancePerWave =
            PilotManager.GetBonus(PilotSkill.StrongShipDrop) * 0.5f
            + TalentLevels.Get(TalentId.LuckyShip) * 0.67f
            + baseChancePerWave;
        int earlierWaves = LevelManager.CurrentOrNextWave - 1;
        float keepChance = Math.Min(100, chancePerWave * earlierWaves + ShipKeepChances[shipType]);
        if (keepChance < GameRandom.Range(0, 100))
            shipType = Pickup.Nothing;
    }

    public void TryDropRandomPowerUp()
    {
        const int SuperChance = 25;
        int type = GameRandom.Range(0, 100) < SuperChance ? Pickup.SuperMode : Pickup.PowerUp;
        if (!Pickup.TryClaimDrop(type, isFromRock: false))
            return;
        Drop(type);
        if (type == Pickup.PowerUp)
            ShowScavengerEffect();
    }

    /// <summary>Shows the icon of the expert item that has brought the power-up.</summary>
    void ShowScavengerEffect()
    {
        if (IsScavengerDrop)
            Battle?.ExpertItems.ShowIcon(enemy.Transform.Position, ExpertItemId.Scavenger, scale: 0.6f);
    }

    /// <summary>
    /// May drop a power-up for a ship whose power has fallen behind the wave. The chance grows with what the ship
    /// lacks, and is highest in the first waves. For example, it is 14% in the fourth wave if the ship has power 2.
    /// </summary>
    public void TryDropCatchUpPower()
    {
        const float MinSecondsBetweenDrops = 0.5f;
        const int MinChance = 2;
        float now = (float)Time.SecondsSinceSceneLoaded;
        int earlierWaves = LevelManager.CurrentOrNextWave - 1;
        int power = TheShip.Controller?.Power.Level ?? 0;
        bool isBehind = power <= earlierWaves;
        if (now - BattleDrops.LastCatchUpDropTime <= MinSecondsBetweenDrops || !isBehind)
            return;
        int chance = Math.Max(MinChance, (earlierWaves - power + 1) * Math.Max(0, 10 - earlierWaves));
        if (GameRandom.Range(0, 100) >= chance)
            return;
        int superChance = (int)(BattleDrops.SuperWingBonus * 5) + 5;
        Drop(superChance >= GameRandom.Range(0, 100) ? Pickup.SuperMode : Pickup.PowerUp);
        BattleDrops.LastCatchUpDropTime = now;
    }
}
