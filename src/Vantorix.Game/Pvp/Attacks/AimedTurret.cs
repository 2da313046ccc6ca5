using System.Collections;

namespace Vantorix.Game;

/// <summary>A gun that marks its target, aims at it with a thin line, and then fires along the line.</summary>
public sealed class AimedTurret : Component
{
    const float ArrivalSeconds = 0.5f;
    const float ShotSeconds = 0.16f;
    const float ShotRadius = 0.16f;
    const float ActiveSeconds = 7;

    public Transform Gun = null!;
    public Transform TargetMark = null!;
    public LineRenderer ShotLine = null!;
    public string ShotSound = "";
    public float SecondsBetweenShots = 0.9f;

    protected override void OnEnable()
    {
        ShowAimAndShot(aims: false, strikes: false);
        StartRoutine(Fight());
    }

    void ShowAimAndShot(bool aims, bool strikes)
    {
        TargetMark.GameObject.SetActive(aims);
        ShotLine.Enabled = strikes;
    }

    IEnumerator Fight()
    {
        yield return Wait.Seconds(ArrivalSeconds);
        for (float left = ActiveSeconds; left > 0; left -= SecondsBetweenShots)
        {
            Vector2 from = Gun.Position;
            Vector2 to = SkinAttack.PointNearShip();
            Vector2 line = to - from;
            TargetMark.Position = to;
            Gun.Rotation = PatternHelpers.AngleFromTo(Gun, TargetMark) + 180;
            ShowAimAndShot(aims: true, strikes: false);
            yield return Wait.Seconds(SecondsBetweenShots - ShotSeconds);
            ShotLine.SetPoints(from, to);
            ShowAimAndShot(aims: false, strikes: true);
            SoundManager.Instance.PlayEffect(ShotSound, side: SoundManager.PanOf(from));
            BattleManager.KillShipInPath(from, ShotRadius, line, line.Length());
            yield return Wait.Seconds(ShotSeconds);
        }
        BattlePool.Despawn(Transform);
    }
}
