namespace Vantorix.Game;

/// <summary>A skin of ship 4 with two missile launchers.</summary>
public class Ship4MissileSkin : ShipSkin
{
    static Ship4MissileSkin? lastEnabled;

    public static Ship4MissileSkin? ActiveInstance => lastEnabled is { IsActiveAndEnabled: true } ? lastEnabled : null;

    /// <summary>The missiles in the left and in the right launcher.</summary>
    public SpriteRenderer[] LoadedMissiles = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        lastEnabled = this;
    }

    /// <summary>Shows the launcher that has just fired as empty and the other one as loaded.</summary>
    public void ShowFiredLauncher(bool right)
    {
        if (LoadedMissiles is not [var leftMissile, var rightMissile])
            return;
        leftMissile.Enabled = right;
        rightMissile.Enabled = !right;
    }
}
