/*
 * Carries a rock's values as public mutable fields, without logic; those left unset stay zero or
 * false.
 */
namespace Vantorix.Game;

/// <summary>One rock of a rock wave.</summary>
public sealed class StoneObject
{
    public float x;
    public float delayTime;
    public int type;
    public float hp;
    public bool isDrop;
    public bool isExplose;
    public bool isIron;
    public int percentDrop;
    public int point;
    public float speed;
}
