namespace Vantorix.Game;

/// <summary>What an enemy drops if <see cref="Enemy.DropChancePercent"/> allows it.</summary>
public enum EnemyDrop
{
    /// <summary>A pickup chosen by the drop rules, or nothing.</summary>
    ByDropRules = 0,
    PowerUp = 1,
    SuperMode = 2,
}

/// <summary>Decides what an enemy leaves behind when it is killed.</summary>
public sealed partial class EnemyDrops(Enemy enemy)
{
    /// <summary>Trial ships that drop in the ninth wave of these levels if the player does not own them.</summary>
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

    /// <summary>What the enemy drops if <see cref="Enemy.DropChancePercent"/> allows it.</summary>
    public EnemyDrop PossibleDrop;

    /// <summary>
    /// The power-up that the enemy visibly carries, and always drops. <see cref="EnemyDrop.ByDropRules"/> means none.
    /// </summary>
    public EnemyDrop CarriedDrop;
    public bool HasExtraChallengeGold;

    /// <summary>Whether something has already dropped, so that the drop rules are skipped.</summary>
    public bool HasDropped;

    /// <summary>
    /// Whether the enemy only drops something because of the bonus from the player's expert item. That bonus brings
    /// power-ups, but no ships.
    /// </summary>
    public bool IsPowerUpForced;

    static BattleManager? Battle => BattleManager.Instance;

    static DropRules Rules => BattleMode.Current.Drops;

    /// <summary>Whether killed enemies drop power-ups. Otherwise, none is marked as carrying one.</summary>
    static bool DoKillsDropPickups => Rules is { KillRewards: true, Pickups: PickupDrops.All };

    /// <summary>Whether the enemy is marked as carrying a power-up.</summary>
    internal bool HasPowerUp => CarriedDrop != EnemyDrop.ByDropRules && DoKillsDropPickups;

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
        Pickup pickup = Pools.Spawn<Pickup>("Bonus", enemy.Transform.Position);
        pickup.SetType(type);
        return pickup;
    }

    /// <summary>Drops what a killed enemy leaves behind, if anything.</summary>
    internal void DropAfterKill()
    {
        if (enemy.IsPrizeCarrier || HasDropped || !DoKillsDropPickups || TryDropTrialShip())
            return;
        DropByRules();
    }

    public bool TryDropTrialShip()
    {
        if (CurrentTrial.HasDroppedShip || LevelManager.CurrentWaveNumber != 9 || !Rules.BorrowedShips)
            return false;
        int ship = TrialShips.FirstOrDefault(static row => row.Level == BattleMode.Current.Level).Ship;
        if (ship == 0 || Ships.IsOwned(ship))
            return false;
        Drop(Pickup.GetTypeForShip(ship));
        CurrentTrial.HasDroppedShip = true;
        return true;
    }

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
            case EnemyDrop.ByDropRules:
                DropByChance();
                break;
        }
    }

    /// <summary>
    /// Draws whether the enemy drops anything, and whether that is a ship or a power-up. If it is nothing, a ship that
    /// lacks power may still get some.
    /// </summary>
    void DropByChance()
    {
        float roll = GameRandom.Range(0f, 100);
        float chance = AddChanceBonus(enemy.DropChancePercent, PilotManager.GetBonus(PilotSkill.PowerUpDrop) * 0.01f);
        bool isDropDue = roll < chance;
        IsPowerUpForced = !isDropDue && roll < AddChanceBonus(chance, Battle?.Stats.PowerUpDropBonus.Total ?? 0);
        if (!isDropDue && !IsPowerUpForced)
        {
            TryDropCatchUpPower();
            return;
        }
        // The wave's choice only applies to drops that the enemy would have had anyway.
        if (IsPowerUpForced)
            PossibleDrop = EnemyDrop.ByDropRules;
        if (Rules.OnlyPowerUps || PossibleDrop is EnemyDrop.PowerUp or EnemyDrop.SuperMode)
            TryDropPowerUp(isSuper: PossibleDrop == EnemyDrop.SuperMode && !Rules.OnlyPowerUps);
        else if (roll < Rules.ShipPercent)
            TryDropShip();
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
    /// Drops a ship. If <see cref="IsPowerUpForced"/> is set, and sometimes while the ship lacks power, it drops a
    /// power-up instead.
    /// </summary>
    public void TryDropShip()
    {
        if (TheShip.Controller is not { } ship || !BattleManager.HasInstance)
            return;
        int type = IsPowerUpForced ? Pickup.PowerUp : Pickup.PickOrdinaryDrop(ship.CurrentShip, ship.Power.Level);
        if (Rules.BossPickups != BossPickups.Ships)
            DiscardShipByWave(ref type);
        if (type == Pickup.Nothing || (Pickup.IsNormalShip(type) && !Rules.Ships))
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
        if (IsPowerUpForced)
            Battle?.ExpertItems.ShowIcon(enemy.Transform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    /// <summary>May drop a power-up for a ship whose power has fallen behind the wave.</summary>
    public void TryDropCatchUpPower()
    {
        const float MinSecondsBetweenDrops = 0.5f;
        const int MinChance = 2;
        float now = (float)Time.SecondsSinceSceneLoaded;
        int earlierWaves = LevelManager.CurrentOrNextWave - 1;
        int power = TheShip.Controller?.Power.Level ?? 0;
        bool isBehind = power <= earlierWaves;
        if (now - DropCounters.LastCatchUpDropTime <= MinSecondsBetweenDrops || !isBehind)
            return;
        int chance = (earlierWaves - power + 1) * Math.Max(0, 10 - earlierWaves);
        if (GameRandom.Range(0, 100) >= Math.Max(chance, MinChance))
            return;
        int superChance = (int)(DropCounters.SuperWingBonus * 5) + 5;
        Drop(superChance >= GameRandom.Range(0, 100) ? Pickup.SuperMode : Pickup.PowerUp);
        DropCounters.LastCatchUpDropTime = now;
    }
}
