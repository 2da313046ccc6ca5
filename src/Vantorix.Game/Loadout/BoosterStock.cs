/*
 * Keeps the count of each booster in PlayerValues under its own key, with no copy held here, so
 * each read and write goes straight to that store. The setters turn a negative count into 0, while
 * the getters return the stored number as it is.
 */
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
        get => PlayerValues.GetPlain(PowerBoostersKey);
        // Taking more than is in stock raises no error: with 2 left, subtracting 3 stores 0. A
        // caller must therefore check the count before it spends.
        set => PlayerValues.SetPlain(PowerBoostersKey, Math.Max(0, value));
    }

    public static int SuperBoosters
    {
        get => PlayerValues.GetPlain(SuperBoostersKey);
        set => PlayerValues.SetPlain(SuperBoostersKey, Math.Max(0, value));
    }

    public static int ExtraLives
    {
        get => PlayerValues.GetPlain(ExtraLivesKey);
        set => PlayerValues.SetPlain(ExtraLivesKey, Math.Max(0, value));
    }

    public static int Bombs
    {
        get => PlayerValues.GetPlain(BombsKey);
        set => PlayerValues.SetPlain(BombsKey, Math.Max(0, value));
    }

    public static int Shields
    {
        get => PlayerValues.GetPlain(ShieldsKey);
        set => PlayerValues.SetPlain(ShieldsKey, Math.Max(0, value));
    }

    public static int SlowMotions
    {
        get => PlayerValues.GetPlain(SlowMotionsKey);
        set => PlayerValues.SetPlain(SlowMotionsKey, Math.Max(0, value));
    }
}
