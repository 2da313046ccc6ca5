/*
 * Stores hp and level as plain values, which Hp passes through without clamping.
 */
namespace Vantorix.Game;

[Unbuilt("the roguelite mode")]
public partial class ShipStatsManager : Component
{
    public static ShipStatsManager? instance;

    public int hp, level;

    public int Hp
    {
        get => hp;
        set => hp = value;
    }
}
