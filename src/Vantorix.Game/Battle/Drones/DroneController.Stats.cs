namespace Vantorix.Game;

/// <summary>Calculates a drone's attack from its power level, skin, evolve level, pilots and talents.</summary>
public partial class DroneController
{
    /// <summary>The attack of one kind of drone.</summary>
    /// <param name="VolleyDelay">Seconds between two volleys at power level 0.</param>
    /// <param name="DelayReduction">Seconds by which each power level shortens that delay.</param>
    /// <param name="Damage">
    /// Damage of a single shot, by power level. It is lower from the levels on at which a volley gains shots.
    /// </param>
    /// <param name="Speed">Speed of the bullets, by power level; null for drones without bullets.</param>
    readonly record struct Attack(float VolleyDelay, float DelayReduction, float[] Damage, float[]? Speed = null);

    static readonly float[] BulletSpeeds = [23, 25, 27, 25, 27, 28, 30, 32, 33, 34, 35];
    static readonly float[] RocketSpeeds = [15, 17, 18, 18, 19, 20, 21, 22, 23, 24, 25];
    static readonly float[] HomingSpeeds = [15, 15.5f, 16, 16.5f, 17, 17.5f, 18, 18.5f, 19, 19.5f, 20];

    static readonly Dictionary<int, Attack> Attacks = new()
    {
        [Gunner] = new(0.8f, 1 / 30f, [3.8f, 4.3f, 4.9f, 2.7f, 3, 2.2f, 2.3f, 1.9f, 2, 1.7f, 1.8f], BulletSpeeds),
        [Spreader] = new(1.3f, 0.05f, [3.1f, 3.5f, 4, 2.9f, 3.2f, 2.6f, 2.8f, 2.5f, 2.6f, 2.3f, 2.5f], BulletSpeeds),
        [Launcher] = new(
            2.5f,
            0.05f,
            [18, 21.2f, 24.4f, 13.8f, 15.4f, 11.3f, 12.4f, 10.1f, 10.9f, 9.4f, 10],
            RocketSpeeds
        ),
        [Laser] = new(1, 0, [10.9f, 12.8f, 14.6f, 16.5f, 18.4f, 20.2f, 22.1f, 24, 25.8f, 27.7f, 29.6f]),
        [Thunder] = new(2, 0.05f, [20.8f, 24.3f, 27.8f, 31.4f, 34.9f, 38.4f, 21, 22.7f, 24.5f, 26.3f, 28]),
        [Frost] = new(2, 0.05f, [4.7f, 5.5f, 6.3f, 7.1f, 7.9f, 6.5f, 7.1f, 7.7f, 8.3f, 8.9f, 9.5f], HomingSpeeds),
        [Winged] = new(2, 0.1f, [8.4f, 9.8f, 11.2f, 8.4f, 9.4f, 7.7f, 8.4f, 7.3f, 7.9f, 8.4f, 9], HomingSpeeds),
        [SelfDestructor] = new(0, 0, [6.7f, 7.8f, 8.9f, 10, 11.1f, 12.1f, 13.2f, 14.3f, 15.4f, 16.5f, 17.6f]),
        [Bomber] = new(3.5f, 0.1f, [24.8f, 28.7f, 32.6f, 36.5f, 40.5f, 44.4f, 48.3f, 52.2f, 56.1f, 60.1f, 64]),
        [Striker] = new(4.5f, 0.1f, [16, 18.4f, 20.8f, 23.2f, 25.6f, 28, 30.4f, 32.8f, 35.2f, 37.6f, 40]),
    };

    // By evolve level.
    static readonly float[] EvolveBonusSeconds = [0, 10, 20, 30];
    static readonly float[] EvolveDelayFactors = [1, 0.85f, 0.7f, 0.7f];

    /// <summary>1 to 5. Determines the number of shots in a volley.</summary>
    public int VolleyLevel = 1;

    /// <summary>Bonus from skin, pilots and technology, as a fraction of the damage.</summary>
    public float DamageBonusFraction;
    public float Damage;
    public float CurrentBulletSpeed;
    public float VolleyDelay;

    /// <summary>Whether the drone is fully upgraded, which gives it the largest volleys.</summary>
    bool IsFullyUpgraded => VolleyLevel == 5 && EvolveStage == 3;

    public static float GetEvolveBonusSeconds(int evolveLevel) =>
        evolveLevel is >= 0 and <= 3 ? EvolveBonusSeconds[evolveLevel] : 0;

    public static float GetEvolveDelayFactor(int evolveLevel) =>
        evolveLevel is >= 0 and <= 3 ? EvolveDelayFactors[evolveLevel] : 1;

    /// <summary>Calculates the attack. Has to be called whenever the power level has changed.</summary>
    public void CalculateAttack()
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
        Attack attack = Attacks[DroneNumber];
        VolleyDelay = (attack.VolleyDelay - attack.DelayReduction * PowerLevel) * GetEvolveDelayFactor(EvolveStage);
        CurrentBulletSpeed = attack.Speed?[PowerLevel] ?? 0;
        Damage = attack.Damage[PowerLevel] * (1 + DamageBonusFraction) * (1 + Battle.DroneDamageTalentBonus / 100);
        PrepareWeapon();
    }

    float CalculateDamageBonus()
    {
        int skin = Skin;
        float skinBonus = Drones.DamageBonusPercent(DroneNumber, skin) / 100;
        bool canSkinAttackRivals = skin is 2 or 4;
        if (canSkinAttackRivals)
            skinBonus *= 1 + PilotBonus(PilotSkill.DroneMatchHelp) / 100;
        float otherPercent = PilotBonus(PilotSkill.DroneDamage) + TechProgress.StrengthOf(TechId.DroneDamage);
        return skinBonus + otherPercent * 0.01f;
    }
}
