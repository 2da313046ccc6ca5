namespace Vantorix.Game;

/// <summary>Battle boosters in stock.</summary>
public static class BoosterStock
{
    const string PowerBoostersKey = "NumPower";
    const string SuperBoostersKey = "NumSuper";
    const string ExtraLivesKey = "NumLife";
    const string BombsKey = "NumBoom";
    const string ShieldsKey = "NumShield";
    const string SlowMotionsKey = "NumSlow";

    public static int PowerBoosterCount
    {
        get => Counters.GetStored(PowerBoostersKey);
        set => Counters.SetStored(PowerBoostersKey, Math.Max(0, value));
    }

    public static int SuperBoosterCount
    {
        get => Counters.GetStored(SuperBoostersKey);
        set => Counters.SetStored(SuperBoostersKey, Math.Max(0, value));
    }

    public static int ExtraLifeCount
    {
        get => Counters.GetStored(ExtraLivesKey);
        set => Counters.SetStored(ExtraLivesKey, Math.Max(0, value));
    }

    public static int BombCount
    {
        get => Counters.GetStored(BombsKey);
        set => Counters.SetStored(BombsKey, Math.Max(0, value));
    }

    public static int ShieldCount
    {
        get => Counters.GetStored(ShieldsKey);
        set => Counters.SetStored(ShieldsKey, Math.Max(0, value));
    }

    public static int SlowMotionCount
    {
        get => Counters.GetStored(SlowMotionsKey);
        set => Counters.SetStored(SlowMotionsKey, Math.Max(0, value));
    }
}
