/*
 * Moves each booster count between its static field and the save file, in the direction that the
 * flag selects. Saving writes whatever the field holds, so load a count before changing it.
 */
namespace Vantorix.Game;

// Stock of battle boosters. If "get" is true the number is loaded, otherwise it is saved.
public partial class ItemManager
{
    public static void UpdateNumPower(bool get)
    {
        if (get)
            numPower = GetStored("NumPower");
        else
            SetStored("NumPower", numPower);
    }

    public static void UpdateNumSuper(bool get) => Exchange(get, "NumSuper", ref numSuper);

    public static void UpdateNumLife(bool get) => Exchange(get, "NumLife", ref numLife);

    public static void UpdateNumBoom(bool get) => Exchange(get, "NumBoom", ref numBoom);

    public static void UpdateNumShield(bool get) => Exchange(get, "NumShield", ref numShield);

    public static void UpdateNumSlowMotion(bool get) => Exchange(get, "NumSlow", ref numSlowMotion);

    /// <summary>
    /// A negative count is saved as 0, but the field itself keeps it: -2 stays -2 until the next
    /// load.
    /// </summary>
    static void Exchange(bool get, string key, ref int count)
    {
        if (get)
            count = GetStored(key);
        else
            SetStored(key, Math.Max(0, count));
    }
}
