using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 14: the damage of its guns, and what its main beam hits. The guns belong to the skin of the ship, and <see
/// cref="Ship14Guns"/> decides when they fire.
/// </summary>
public sealed class Ship14Weapon(PlayerController controller) : ShipWeapon(controller, ship: 14)
{
    const float BeamReach = 14;

    static readonly float[] MainDamage = CreateDamageByPower(
        levels0To7: [2.05f, 4.39f, 5.76f, 9.28f, 13.09f, 14.57f, 17.05f, 19.49f],
        levels8To15: [23.08f, 24.12f, 26.34f, 26.8f, 31.76f, 36.72f, 39.72f, 42.72f],
        super: 47.13f
    );

    static readonly CastHit[] BeamHits = new CastHit[64];

    /// <summary>The factors with which the people who run the server can change the weapons.</summary>
    static PlayerRules ServerFactors => OperatorRules.Current;

    public override ShotSound Sound => new("shot-crystal");
    public override float EvolvedSeconds => 4;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(levels0To2: [1, 1, 1], levels11To15: [1, 1, 0.9548f, 0.926156f, 0.88f], super: 0.935704f);

    /// <summary>The damage from which that of each gun is calculated.</summary>
    public float BaseDamage
    {
        get
        {
            float evolveFactor = Ship.IsEvolved ? ServerFactors.Ship14EvolveDamageFactor : 1;
            return CalculateDamage(MainDamage[TableLevel] * evolveFactor)
                * (1 + BattleManager.Instance.Stats.LaserDamageBonus.Total)
                * SuperWingFactor;
        }
    }

    public float SideGunDamage => BaseDamage * ServerFactors.Ship14SideDamageFactor;
    public float MissileDamage => BaseDamage * ServerFactors.Ship14MissileDamageFactor;

    public override void StartEvolving(float seconds)
    {
        Ship14Guns.Instance?.SummonRightDragonIfUnlocked();
        Ship14Guns.Instance?.SummonLeftDragonIfUnlocked();
    }

    /// <summary>Does nothing, because the guns fire by themselves.</summary>
    public override void Fire() { }

    /// <summary>Damages everything in the main beam, which starts at the muzzle or, without one, at the ship.</summary>
    public void FireMainBeam(Transform? muzzle = null)
    {
        muzzle ??= Transform;
        float damage = DamageBonuses.Apply(BaseDamage * ServerFactors.Ship14MainDamageFactor);
        float radius = 0.3f + 0.03f * TableLevel;
        if (Ship.IsEvolved && Ship.EvolveStage >= 2)
            Controller.ClearingBeam.Start(seconds: 0.5f, radius: radius + 0.5f);
        int count = ShotTargets.FindAll(muzzle.Position, radius, muzzle.Up, BeamReach, BeamHits);
        for (int i = 0; i < count; i++)
        {
            GameObject target = BeamHits[i].Object;
            bool isBoss = target.Get<Enemy>() is { } enemy && (enemy.IsBoss || enemy.IsMiniBoss);
            ShotTargets.TryDamage(target, isBoss ? damage * ServerFactors.Ship14MainBossDamageFactor : damage);
        }
    }
}
