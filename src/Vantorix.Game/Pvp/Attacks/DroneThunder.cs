using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A weapon of opponents' drones. It marks circles near the ship, and strikes them with lightning a moment later.
/// </summary>
public sealed class DroneThunder : Component
{
    const float FirstDelay = 1;
    const float WarningSeconds = 1.3f;
    const float StrikeSeconds = 0.5f;
    const float Radius = 0.45f;
    const float MaxOffset = 2.5f;

    public Transform[] Circles = [];
    public LineRenderer[] Bolts = [];
    public string StrikeSound = "";

    protected override void OnEnable()
    {
        ShowWarningAndBolts(isWarning: false, isStriking: false);
        StartRoutine(Fight());
    }

    void ShowWarningAndBolts(bool isWarning, bool isStriking)
    {
        for (int i = 0; i < Circles.Length; i++)
        {
            Circles[i].GameObject.SetActive(isWarning);
            Bolts[i].Enabled = isStriking;
        }
    }

    /// <summary>A single circle is centred on the ship. Two circles lie on opposite sides of it.</summary>
    IEnumerator Fight()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            Vector2 ship = TheShip.Transform?.Position ?? Vector2.Zero;
            Vector2 offset = Vector2.Zero;
            if (Circles.Length > 1)
                offset = MaxOffset * Angles.ToDirection(GameRandom.Range(0, 360)) * GameRandom.Fraction;
            for (int i = 0; i < Circles.Length; i++)
                Circles[i].Position = i == 0 ? ship + offset : ship - offset;
            ShowWarningAndBolts(isWarning: true, isStriking: false);
            SoundManager.Instance.PlayEffect("warning");
            yield return Wait.Seconds(WarningSeconds);
            for (int i = 0; i < Circles.Length; i++)
                Bolts[i].SetPoints(Transform.Position, Circles[i].Position);
            ShowWarningAndBolts(isWarning: true, isStriking: true);
            SoundManager.Instance.PlayEffect(StrikeSound, side: SoundManager.GetSide(Circles[0].Position));
            for (float left = StrikeSeconds; left > 0; left -= Time.Delta)
            {
                foreach (Transform circle in Circles)
                    DeadlyPath.KillShip(circle.Position, Radius, new Vector2(0, 1), 0.01f);
                yield return null;
            }
            ShowWarningAndBolts(isWarning: false, isStriking: false);
        }
    }
}

/// <summary>
/// Another weapon of opponents' drones. The drone dives at a marked point, fires a burst there, and rises again.
/// </summary>
public sealed class DroneDive : Component
{
    const float WarningSeconds = 1.4f;
    const float DiveSeconds = 0.7f;
    const float PauseSeconds = 0.5f;
    const float RiseSeconds = 1;
    const float MinY = -4;

    public Transform Drone = null!;
    public Transform TargetMark = null!;
    public BaseShot Burst = null!;

    protected override void OnEnable()
    {
        TargetMark.GameObject.SetActive(false);
        StartRoutine(Fight());
    }

    IEnumerator Fight()
    {
        Vector2 home = Drone.Position;
        while (true)
        {
            Vector2 to = SkinAttack.PickPointNearShip();
            to.Y = Math.Max(MinY, to.Y);
            TargetMark.Position = to;
            Drone.Position = home;
            TargetMark.GameObject.SetActive(true);
            SoundManager.Instance.PlayEffect("warning", side: SoundManager.GetSide(to));
            yield return Wait.Seconds(WarningSeconds);
            SoundManager.Instance.PlayEffect("diver", side: SoundManager.GetSide(to));
            Drone.TweenPosition(to, DiveSeconds).Ease(Ease.InQuad);
            yield return Wait.Seconds(DiveSeconds);
            TargetMark.GameObject.SetActive(false);
            Burst.Transform.Position = to;
            Burst.FireShot();
            yield return Wait.Seconds(PauseSeconds);
            Drone.TweenPosition(home, RiseSeconds);
            yield return Wait.Seconds(RiseSeconds);
        }
    }
}
