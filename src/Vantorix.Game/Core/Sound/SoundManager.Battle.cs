namespace Vantorix.Game;

// Sounds in battle: bursts of effects, and the volume of the ship's shots.
public partial class SoundManager
{
    // The volume of shots without any power, and what each power level adds.
    const float NormalShotVolume = 0.57f;
    const float NormalVolumePerPower = 0.012f;

    // The same while the ship is evolved or has the super weapon.
    const float SpecialShotVolume = 0.71f;
    const float SpecialVolumePerPower = 0.0036f;

    SoundBurst? burst;

    /// <summary>
    /// Plays one of the clips several times, with a gap in between. Replaces a burst that is still playing.
    /// </summary>
    /// <param name="gap">Seconds between two plays.</param>
    /// <param name="pitch">The lowest and the highest pitch, between which each play has a random one.</param>
    public void PlayBurst(string[] clips, int count = 1, float gap = SoundBurst.DefaultGap, float[]? pitch = null)
    {
        burst = new SoundBurst(clips, count, gap, pitch);
        burst.Tick(this);
    }

    protected override void Update()
    {
        burst?.Tick(this);
        if (BattleManager.HasInstance && PlayerController.HasInstance)
            ApplyShotVolume(PlayerController.Instance);
    }

    static void ApplyShotVolume(PlayerController ship)
    {
        if (ship.Get<AudioSource>() is not { } shots)
            return;
        bool isSpecial = ship.SuperMode.IsActive || (PlayerShip.HasInstance && PlayerShip.Instance.IsEvolved);
        shots.Volume = CalculateShotVolume(ship.Power.Level, ship.Weapons.Current.Sound.Volume, isSpecial);
    }

    /// <param name="weaponVolume">The volume of this weapon compared with others.</param>
    internal static float CalculateShotVolume(int power, float weaponVolume, bool isSpecial)
    {
        float volume = isSpecial
            ? SpecialShotVolume + SpecialVolumePerPower * power
            : NormalShotVolume + NormalVolumePerPower * power;
        return volume * weaponVolume;
    }
}
