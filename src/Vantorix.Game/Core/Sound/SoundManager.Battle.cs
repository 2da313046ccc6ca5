namespace Vantorix.Game;

// Sounds in battle: bursts of effects, and the volume of the ship's shots.
public partial class SoundManager
{
    // Shots have a range of volumes, which rises with the power of the weapon.
    const float LowestShotVolume = 0.5f;
    const float HighestShotVolume = 0.6f;
    const float VolumePerPower = 0.012f;

    /// <summary>The upper end of the range while the ship is evolved or has the super weapon.</summary>
    const float MaxSpecialVolume = 0.8f;

    /// <summary>Where in the range shots are: 0 is its lower end, and 1 its upper one.</summary>
    const float ShotVolumeWeight = 0.7f;

    SoundBurst? burst;

    /// <summary>Whether a result or the offer to revive covers the battle, which then continues in silence.</summary>
    static bool IsBattleCovered =>
        IsMatchResultShown
        || BattleScreen.Instance.Shows(static screen => screen.RevivePanel)
        || BattleScreen.Instance.Shows(static screen => screen.DefeatPanel)
        || BattleScreen.Instance.Shows(static screen => screen.VictoryPanel);

    static bool IsMatchResultShown =>
        BattleManager.IsMatchOver
        && (MatchFlow.Current != null || GameObject.FindFirst<SurvivalResultScreen>() is { Panel.IsActiveSelf: true });

    /// <summary>
    /// Plays one of the clips several times, with a gap in between. Replaces a burst that is still playing.
    /// </summary>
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

    internal static float CalculateShotVolume(int power, float shotVolume, bool isSpecial)
    {
        float min = LowestShotVolume + VolumePerPower * power;
        float max = isSpecial ? MaxSpecialVolume : HighestShotVolume + VolumePerPower * power;
        return (min + (max - min) * ShotVolumeWeight) * shotVolume;
    }
}
