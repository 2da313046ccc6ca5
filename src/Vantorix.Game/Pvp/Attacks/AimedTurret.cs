using System.Collections;

namespace Vantorix.Game;

/// <summary>A gun that marks its target, aims at it with a thin line, and then fires along the line.</summary>
public sealed class AimedTurret : Component
{
    const float ArrivalSeconds = 0.5f;
    const float Flash = 0.16f;
    const float Radius = 0.16f;
    const float ActiveSeconds = 7;

    public Transform gun = null!;
    public Transform mark = null!;
    public LineRenderer shot = null!;
    public string sound = "";

    /// <summary>Seconds between two shots.</summary>
    public float every = 0.9f;

    protected override void OnEnable()
    {
        Show(aims: false, strikes: false);
        StartRoutine(Fight());
    }

    void Show(bool aims, bool strikes)
    {
        mark.GameObject.SetActive(aims);
        shot.Enabled = strikes;
    }

    IEnumerator Fight()
    {
        yield return Wait.Seconds(ArrivalSeconds);
        for (float left = ActiveSeconds; left > 0; left -= every)
        {
            Vector2 from = gun.Position;
            Vector2 to = SkinAttack.NearShip();
            Vector2 line = to - from;
            mark.Position = to;
            gun.Rotation = SkarvelUtil.GetZAngleFromTwoPositions(gun, mark) + 180;
            Show(aims: true, strikes: false);
            yield return Wait.Seconds(every - Flash);
            shot.SetPoints(from, to);
            Show(aims: false, strikes: true);
            SoundManager.Instance.PlaySoundFx(sound, side: SoundManager.PanOf(from));
            GameManager.CircleCastKillPlayer(from, Radius, line, line.Length());
            yield return Wait.Seconds(Flash);
        }
        PoolUtils.Despawn(Transform);
    }
}
