namespace Vantorix.Game;

/// <summary>Lets a pattern fly a whole object, for bullets that are more than a picture.</summary>
public partial class SkarvelBullet : SkarvelComponent
{
    /// <summary>The shot that fired it.</summary>
    public SkarvelBaseShot? owner;

    /// <summary>A lost target is replaced by one of this many of the most central ones.</summary>
    public int homingCenterRandomRange = 1;

    /// <summary>Where new targets are looked for.</summary>
    public int targetLayer;

    [Unbuilt("bullet patterns")]
    public void StopMoving() { }
}
