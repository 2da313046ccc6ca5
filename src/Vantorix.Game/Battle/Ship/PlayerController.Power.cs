namespace Vantorix.Game;

public partial class PlayerController
{
    /// <summary>The flown ship: its number - 1.</summary>
    public int typeBull;
    public int currentTypeBullet;
    public int levelBulletSave;
    public bool isTrailShip;
    public float dmgSuperWing;
    public float damageMult = 1;
    public float bullScaleSuper = 1.3f;

    public event Action<int>? onChangeLevelBull;

    int _levelBull;

    /// <summary>The power level that the patterns fire at, from 0.</summary>
    public int levelBull
    {
        get => _levelBull;
        set
        {
            bool changed = _levelBull != value;
            _levelBull = value;
            if (changed)
                onChangeLevelBull?.Invoke(value);
        }
    }

    public int pvpLevelBullExtra { get; set; }

    [Unbuilt("power cap")]
    public int maxLevelBull => 15;
    public bool isMaxLevelBull => levelBull >= maxLevelBull;

    static readonly int[] laserShips = [4, 8, 9];
    static readonly int[] homingShips = [3, 6, 8, 9];
    public bool hasLaserWeapon => laserShips.Contains(typeBull);
    public bool hasHomingWeapon => homingShips.Contains(typeBull);

    [Unbuilt("power level")]
    public void LevelBullUp(int up) { }

    [Unbuilt("power level")]
    public void DownBull(int levelb) { }

    [Unbuilt("power level")]
    public void UpdateLevelBull(int type, bool isTrailShip) { }

    [Unbuilt("skins")]
    public int GetCurrentShipSkin() => 0;
}
