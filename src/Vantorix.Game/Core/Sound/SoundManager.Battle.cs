namespace Vantorix.Game;

public partial class SoundManager
{
    /// <summary>Volume that each power level of the weapon adds.</summary>
    const float VolumePerPower = 0.012f;

    /// <summary>Volume of shots between the lower limit (0) and the upper limit (1) of their power level.</summary>
    const float ShotVolumeWeight = 0.7f;
    const float MaxSpecialVolume = 0.8f;

    /// <summary>Volume of the ships' shots; 1 for all others.</summary>
    static readonly Dictionary<int, float> shotVolumeByShip = new()
    {
        [ShipIndex.Ship2] = 0.57f,
        [ShipIndex.Ship4] = 0.7f,
        [ShipIndex.Ship5] = 0.7f,
        [ShipIndex.Ship10] = 0.8f,
    };

    SoundBurst? burst;

    /// <summary>Whether a result or the offer to revive covers the battle, which then continues in silence.</summary>
    static bool IsBattleCovered =>
        IsMatchResultShown
        || BattleScreen.Instance.Shows(static screen => screen.RevivePanel)
        || BattleScreen.Instance.Shows(static screen => screen.DefeatPanel)
        || BattleScreen.Instance.Shows(static screen => screen.VictoryPanel);

    static bool IsMatchResultShown =>
        BattleManager.IsMatchOver
        && (
            MatchFlow.Current != null || GameObject.FindFirst<SurvivalResultScreen>() is { Panel.IsActiveItself: true }
        );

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
        bool special = ship.IsSuper || (PlayerShip.HasInstance && PlayerShip.Instance.IsEvolved);
        shots.Volume = ShotVolumeAtPower(ship.WeaponPower, ship.CurrentShipIndex, special);
    }

    /// <summary>Returns the volume of the shots, which rises with the power level.</summary>
    internal static float ShotVolumeAtPower(int power, int typeBull, bool special)
    {
        float min = 0.5f + VolumePerPower * power;
        float max = special ? MaxSpecialVolume : 0.6f + VolumePerPower * power;
        return (min + (max - min) * ShotVolumeWeight) * shotVolumeByShip.GetValueOrDefault(typeBull, 1);
    }
}
