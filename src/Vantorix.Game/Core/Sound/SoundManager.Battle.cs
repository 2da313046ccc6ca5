namespace Vantorix.Game;

public partial class SoundManager
{
    const float PowerWeight = 0.7f;
    const float MaxSpecialVolume = 0.8f;

    /// <summary>Volume of the shots by the ship's bullet type; 1 for all others.</summary>
    static readonly Dictionary<int, float> shipShotVol = new()
    {
        [1] = 0.57f,
        [3] = 0.7f,
        [4] = 0.7f,
        [9] = 0.8f,
    };

    SoundBurst? burst;

    /// <summary>Whether a result or the offer to revive covers the battle, which then continues in silence.</summary>
    static bool IsBattleCovered =>
        (
            GameManager.IsMatchOver
            && (MatchFlow.Current != null || GameObject.FindFirst<UISurvivalEndgame>() is { panel.ActiveSelf: true })
        )
        || UIGameplay.instance.Shows(static screen => screen.dialogSaveMe)
        || UIGameplay.instance.Shows(static screen => screen.dialogLose)
        || UIGameplay.instance.Shows(static screen => screen.dialogWin);

    /// <summary>
    /// Plays one of the clips several times, with a gap in between. Replaces a burst that is still playing.
    /// </summary>
    public void PlayBurstSfx(string[] ac, int count = 1, float gap = SoundBurst.DefaultGap, float[]? pitch = null)
    {
        burst = new SoundBurst(ac, count, gap, pitch);
        burst.Tick(this);
    }

    protected override void Update()
    {
        burst?.Tick(this);
        if (GameManager.hasInstance && PlayerController.instanceExists)
            SetShotVolume(PlayerController.Instance);
    }

    static void SetShotVolume(PlayerController ship)
    {
        if (ship.Get<AudioSource>() is not { } shots)
            return;
        bool special = ship.super || (Player.instanceExists && Player.Instance.IsEvolving);
        shots.Volume = ShotVolume(ship.levelBull, ship.typeBull, special);
    }

    /// <summary>Returns the volume of the shots, which rises with the power level.</summary>
    internal static float ShotVolume(int power, int typeBull, bool special)
    {
        float floor = 0.5f + 0.012f * power;
        float ceiling = special ? MaxSpecialVolume : 0.6f + 0.012f * power;
        return (floor + (ceiling - floor) * PowerWeight) * shipShotVol.GetValueOrDefault(typeBull, 1);
    }
}
