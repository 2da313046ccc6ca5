namespace Vantorix.Game;

/// <summary>
/// The weapon of a drone, and its strength. The power level of the drone sets the damage of a shot and the number of
/// shots in a volley. Evolving shortens the time between two volleys. Skin, pilots, talents and technology add damage.
/// </summary>
public abstract class DroneWeapon(DroneController drone, DroneAttack attack)
{
    const float ShotVolume = 0.5f;

    /// <summary>Factors on the time between two volleys, by evolve stage.</summary>
    static readonly float[] EvolveDelayFactors = [1, 0.85f, 0.7f, 0.7f];

    protected readonly DroneController Drone = drone;

    /// <summary>How large the volleys are, from 1 to 5. Follows from the power level, which goes up to 10.</summary>
    public int VolleyLevel = 1;

    /// <summary>Bonus from skin, pilots and technology, as a fraction of the damage.</summary>
    protected float DamageBonusFraction;
    public float Damage;
    protected float BulletSpeed;

    /// <summary>Seconds between two volleys.</summary>
    public float VolleyDelay;

    float secondsSinceVolley;

    protected Transform Transform => Drone.Transform;

    protected int PowerLevel => Drone.PowerLevel;

    /// <summary>Whether the drone is fully upgraded, which gives it the largest volleys.</summary>
    protected bool IsFullyUpgraded => VolleyLevel == 5 && Drone.EvolveStage == 3;

    /// <summary>
    /// Index for tables with six values: one for each volley level, and the last one for fully upgraded drones.
    /// </summary>
    protected int VolleyIndex => IsFullyUpgraded ? 5 : VolleyLevel - 1;

    protected float EvolveDelayFactor => Drone.EvolveStage is >= 0 and <= 3 ? EvolveDelayFactors[Drone.EvolveStage] : 1;

    /// <summary>Called whenever the drone arrives.</summary>
    public virtual void Restart() => secondsSinceVolley = 0;

    /// <summary>Has to be called whenever the power level has changed.</summary>
    public void UpdateStrength()
    {
        DamageBonusFraction = CalculateDamageBonus();
        VolleyLevel = PowerLevel switch
        {
            < 3 => 1,
            < 5 => 2,
            < 7 => 3,
            < 9 => 4,
            _ => 5,
        };
        VolleyDelay = (attack.VolleyDelay - attack.DelayReduction * PowerLevel) * EvolveDelayFactor;
        BulletSpeed = attack.Speed?[PowerLevel] ?? 0;
        float talentFactor = 1 + Talent.Of(TalentId.DroneDamage).Bonus / 100;
        Damage = attack.Damage[PowerLevel] * (1 + DamageBonusFraction) * talentFactor;
        UpdateOtherAttacks();
    }

    float CalculateDamageBonus()
    {
        int skin = Drone.Skin;
        float skinBonus = Drones.GetOwnDamageBonusPercent(Drone.DroneNumber, skin) / 100;
        // In matches, drones with these two skins also attack the opponents. Some pilots make them stronger everywhere.
        bool canSkinAttackOpponents = skin is 2 or 4;
        if (canSkinAttackOpponents)
            skinBonus *= 1 + DroneController.GetPilotBonus(PilotSkill.DroneMatchHelp) / 100;
        float otherPercent =
            DroneController.GetPilotBonus(PilotSkill.DroneDamage) + TechProgress.GetStrength(TechId.DroneDamage);
        return skinBonus + otherPercent * 0.01f;
    }

    /// <summary>
    /// Starts what the weapon does besides its volleys, or adapts it to the new strength. Called when the drone
    /// arrives, and whenever its power level changes.
    /// </summary>
    protected virtual void UpdateOtherAttacks() { }

    /// <summary>Fires a volley when its time has come. Weapons with other shots override this, too.</summary>
    public virtual void Update(float delta)
    {
        secondsSinceVolley += delta;
        if (BattleManager.State != BattleState.Playing || secondsSinceVolley < VolleyDelay)
            return;
        Fire();
        secondsSinceVolley = 0;
    }

    protected abstract void Fire();

    /// <summary>Ends everything that the weapon is doing.</summary>
    public virtual void HoldFire() { }

    /// <summary>Called when the drone's time is up. Returns whether the drone stays for a last attack.</summary>
    public virtual bool TryStartLastAttack() => false;

    /// <summary>Returns the first target ahead, or in the lane to the left or right.</summary>
    /// <param name="lane">-1 for the left, 0 for the middle, 1 for the right.</param>
    protected Transform? FindTarget(int lane) => ShotTargets.FindNearest(Transform, lane);

    protected static void PlaySound(string sound, float volume = ShotVolume) =>
        SoundManager.Instance.PlayEffect(sound, volume);
}
