using System.Reflection;

namespace Vantorix.Game;

/// <summary>Overrides the numbers of one shot. -1 keeps the shot's own value.</summary>
public class ShotSetting
{
    // Names of fields that only some kinds of shots have. They are looked up by name, because these shots have no
    // common base class.
    internal const string WayCountField = nameof(BaseFanShot.WayCount);
    internal const string AngleBetweenWaysField = nameof(BaseFanShot.DegreesBetweenWays);
    internal const string FanWidthField = nameof(SteeredFanShot.FanWidthDegrees);
    const string RandomTurnField = nameof(RandomShot.TurnSpeedRange);
    const string HomingTurnRateField = nameof(HomingShot.HomingSpeed);
    const string GapField = "fixedGap";

    public BaseShot? Shot;
    public string Path = "";
    public int BulletCount = -1;
    public float BulletSpeed = -1;
    public float SpeedChangePerSecond = -1;

    /// <summary>Whether <see cref="SpeedChangePerSecond"/> also applies if it is negative.</summary>
    public bool CanSlowDown;
    public float TurnPerSecond = -1;

    /// <summary>Whether <see cref="TurnPerSecond"/> also applies if it is negative.</summary>
    public bool CanTurnBackwards;
    public float[] RandomTurnRange = [];
    public int FragmentCount;
    public float HomingTurnRate = -1;
    public float FixedGap = -1;
    public int WayCount = -1;
    public int AngleBetweenWays = -1;
    public int MaxBounces = -1;

    public void SetDefaults()
    {
        BulletCount = WayCount = AngleBetweenWays = MaxBounces = -1;
        BulletSpeed = SpeedChangePerSecond = TurnPerSecond = HomingTurnRate = FixedGap = -1;
        FragmentCount = 0;
    }

    /// <summary>Applies the settings to a shot; null for the one that was set before.</summary>
    public void ApplySettings(BaseShot? newShot)
    {
        Shot = newShot ?? Shot;
        if (Shot == null)
            return;
        if (BulletCount > 0)
            Shot.BulletCount = BulletCount;
        if (SpeedChangePerSecond >= 0 || CanSlowDown)
            Shot.Acceleration = SpeedChangePerSecond;
        if (BulletSpeed >= 0)
            Shot.BulletSpeed = BulletSpeed;
        if (TurnPerSecond >= 0 || CanTurnBackwards)
            Shot.TurnSpeed = TurnPerSecond;
        if (RandomTurnRange.Length == 2)
            SetFieldIfPresent(Shot, RandomTurnField, RandomTurnRange);
        SetFieldUnlessNegative(HomingTurnRateField, HomingTurnRate);
        SetFieldUnlessNegative(GapField, FixedGap);
        SetFieldUnlessNegative(WayCountField, WayCount);
        SetFieldUnlessNegative(AngleBetweenWaysField, AngleBetweenWays);
        if (FragmentCount > 0)
            Shot.BurstBulletCountOverride = FragmentCount;
        if (MaxBounces > 0)
            Shot.MaxBounces = MaxBounces;
    }

    void SetFieldUnlessNegative(string field, float value)
    {
        if (value >= 0)
            SetFieldIfPresent(Shot!, field, value);
    }

    /// <summary>
    /// Sets a field that only some kinds of shots have. Some declare it as an int, others as a float.
    /// </summary>
    static void SetFieldIfPresent(BaseShot shot, string name, object value)
    {
        if (shot.GetType().GetField(name, BindingFlags.Public | BindingFlags.Instance) is not { } field)
            return;
        if (value is float number && field.FieldType == typeof(int))
            field.SetValue(shot, (int)number);
        else
            field.SetValue(shot, value);
    }
}

public class GunSetting
{
    public string Path = "";
    public float ShotDelayFactor = -1;
}

/// <summary>Blocks an egg-laying skill while enough units from its eggs are alive.</summary>
public class EggShotBlocker : Component
{
    public int Phase;
    public int BlockedShot;
    public int MaxLivingUnits;
    public string BroodId = "";
    public BossController Boss = null!;

    protected override void Wake() => Boss.OnFilterShots.Add(BlockShotIfCrowded);

    public void BlockShotIfCrowded()
    {
        if (
            Boss.CurrentPhase == Phase
            && HatchedUnits.UnitsByBrood.TryGetValue(BroodId, out List<HatchedUnit>? livingUnits)
            && livingUnits.Count >= MaxLivingUnits
        )
            Boss.DrawableShots.Remove(BlockedShot);
    }
}
