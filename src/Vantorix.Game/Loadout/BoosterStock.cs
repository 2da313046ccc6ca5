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

    public static int PowerBoosters
    {
        get => Counters.GetPlain(PowerBoostersKey);
        set => Counters.SetPlain(PowerBoostersKey, Math.Max(0, value));
    }

    public static int SuperBoosters
    {
        get => Counters.GetPlain(SuperBoostersKey);
        set => Counters.SetPlain(SuperBoostersKey, Math.Max(0, value));
    }

    public static int ExtraLives
    {
        get => Counters.GetPlain(ExtraLivesKey);
        set => Counters.SetPlain(ExtraLivesKey, Math.Max(0, value));
    }

    public static int Bombs
    {
        get => Counters.GetPlain(BombsKey);
        set => Counters.SetPlain(BombsKey, Math.Max(0, value));
    }

    public static int Shields
    {
        get => Counters.GetPlain(ShieldsKey);
        set => Counters.SetPlain(ShieldsKey, Math.Max(0, value));
    }

    public static int SlowMotions
    {
        get => Counters.GetPlain(SlowMotionsKey);
        set => Counters.SetPlain(SlowMotionsKey, Math.Max(0, value));
    }
}
