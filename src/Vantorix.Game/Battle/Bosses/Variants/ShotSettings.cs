using System.Reflection;

namespace Vantorix.Game;

/// <summary>Overrides the numbers of one shot. -1 keeps the shot's own value.</summary>
public class MGBossVariant_ShotSetting
{
    public SkarvelBaseShot? shot;
    public string path = "";
    public int bulletNum = -1;
    public float bulletSpeed = -1;
    public float acceSpeed = -1;
    public float accelTurn = -1;

    /// <summary>Whether a negative value is meant as such, instead of keeping the shot's own.</summary>
    public bool isNegAcceSpeed;
    public bool isNegAccelTurn;
    public float[] randomAccelTurn = [];
    public int expBullNumOverride;
    public float homingAngleSpeed = -1;
    public float shuffleShot_fixedGap = -1;
    public int wayNum = -1;
    public int betweenAngle = -1;
    public int maxBounces = -1;

    public void SetDefaults()
    {
        bulletNum = wayNum = betweenAngle = maxBounces = -1;
        bulletSpeed = acceSpeed = accelTurn = homingAngleSpeed = shuffleShot_fixedGap = -1;
        expBullNumOverride = 0;
    }

    /// <summary>Applies the settings to a shot; null for the one that was set before.</summary>
    public void ApplySettings(SkarvelBaseShot? newShot)
    {
        shot = newShot ?? shot;
        if (shot == null)
            return;
        if (bulletNum > 0)
            shot._BulletNum = bulletNum;
        if (acceSpeed >= 0 || isNegAcceSpeed)
            shot._AccelerationSpeed = acceSpeed;
        if (bulletSpeed >= 0)
            shot._BulletSpeed = bulletSpeed;
        if (accelTurn >= 0 || isNegAccelTurn)
            shot._AccelerationTurn = accelTurn;
        if (randomAccelTurn.Length == 2)
            SetFieldIfPresent(shot, "_RandomAccelTurn", randomAccelTurn);
        SetNumber("_HomingAngleSpeed", homingAngleSpeed);
        SetNumber("fixedGap", shuffleShot_fixedGap);
        SetNumber("_WayNum", wayNum);
        SetNumber("_BetweenAngle", betweenAngle);
        if (expBullNumOverride > 0)
            shot.expBullNumOverride = expBullNumOverride;
        if (maxBounces > 0)
            shot.maxBounces = maxBounces;
    }

    void SetNumber(string field, float value)
    {
        if (value >= 0)
            SetFieldIfPresent(shot!, field, value);
    }

    /// <summary>Sets a field that only some kinds of shots have, as an int or a float.</summary>
    static void SetFieldIfPresent(SkarvelBaseShot shot, string name, object value)
    {
        if (shot.GetType().GetField(name, BindingFlags.Public | BindingFlags.Instance) is not { } field)
            return;
        if (value is float number && field.FieldType == typeof(int))
            field.SetValue(shot, (int)number);
        else
            field.SetValue(shot, value);
    }
}

public class MGBossVariant_ShotCtrlSetting
{
    public string path = "";
    public float shotDelayMultMult = -1;
}

/// <summary>Blocks an egg-laying skill while enough units from its eggs are alive.</summary>
public class MGBossSkillFilter_Egg : Component
{
    public int phase;
    public int skill;
    public int maxUnits;
    public string spawnId = "";
    public MGBossController boss = null!;

    protected override void Wake() => boss.onFilterPhaseShots.Add(FilterPhaseShots);

    public void FilterPhaseShots()
    {
        if (
            boss.currentPhase == phase
            && MGEggSpawnManager.spawned.TryGetValue(spawnId, out List<MGEggSpawn>? eggs)
            && eggs.Count >= maxUnits
        )
            boss.extFilteredPhaseShots.Remove(skill);
    }
}
