using System.Collections;

namespace Vantorix.Game;

/// <summary>Marks circles on the field, and strikes them with lightning a moment later.</summary>
public sealed class DroneThunder : Component
{
    const float FirstDelay = 1;
    const float WarningSeconds = 1.3f;
    const float StrikeSeconds = 0.5f;
    const float Radius = 0.45f;
    const float MaxOffset = 2.5f;

    public Transform[] circles = [];
    public LineRenderer[] bolts = [];
    public string sound = "";

    protected override void OnEnable()
    {
        Show(warns: false, burns: false);
        StartRoutine(Fight());
    }

    void Show(bool warns, bool burns)
    {
        for (int i = 0; i < circles.Length; i++)
        {
            circles[i].GameObject.SetActive(warns);
            bolts[i].Enabled = burns;
        }
    }

    /// <summary>A single circle is centred on the ship. Two circles lie on opposite sides of it.</summary>
    IEnumerator Fight()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            Vector2 ship = TheShip.Transform?.Position ?? Vector2.Zero;
            Vector2 offset =
                circles.Length == 1 ? Vector2.Zero : MaxOffset * Angles.Direction(Rng.Range(0, 360)) * Rng.Value;
            for (int i = 0; i < circles.Length; i++)
                circles[i].Position = i == 0 ? ship + offset : ship - offset;
            Show(warns: true, burns: false);
            SoundManager.Instance.PlaySoundFx("warning");
            yield return Wait.Seconds(WarningSeconds);
            for (int i = 0; i < circles.Length; i++)
                bolts[i].SetPoints(Transform.Position, circles[i].Position);
            Show(warns: true, burns: true);
            SoundManager.Instance.PlaySoundFx(sound, side: SoundManager.PanOf(circles[0].Position));
            for (float left = StrikeSeconds; left > 0; left -= Time.Delta)
            {
                foreach (Transform circle in circles)
                    GameManager.CircleCastKillPlayer(circle.Position, Radius, new Vector2(0, 1), 0.01f);
                yield return null;
            }
            Show(warns: false, burns: false);
        }
    }
}

/// <summary>Makes its drone dive at a marked point, fire a burst there, and rise again.</summary>
public sealed class DroneDive : Component
{
    const float WarningSeconds = 1.4f;
    const float DiveSeconds = 0.7f;
    const float PauseSeconds = 0.5f;
    const float RiseSeconds = 1;
    const float MinY = -4;

    public Transform drone = null!;
    public Transform mark = null!;
    public SkarvelBaseShot burst = null!;

    protected override void OnEnable()
    {
        mark.GameObject.SetActive(false);
        StartRoutine(Fight());
    }

    IEnumerator Fight()
    {
        Vector2 home = drone.Position;
        while (true)
        {
            Vector2 to = SkinAttack.NearShip();
            to.Y = Math.Max(MinY, to.Y);
            mark.Position = to;
            drone.Position = home;
            mark.GameObject.SetActive(true);
            SoundManager.Instance.PlaySoundFx("warning", side: SoundManager.PanOf(to));
            yield return Wait.Seconds(WarningSeconds);
            SoundManager.Instance.PlaySoundFx("diver", side: SoundManager.PanOf(to));
            drone.TweenPosition(to, DiveSeconds).Ease(Ease.InQuad);
            yield return Wait.Seconds(DiveSeconds);
            mark.GameObject.SetActive(false);
            burst.Transform.Position = to;
            burst.Shot();
            yield return Wait.Seconds(PauseSeconds);
            drone.TweenPosition(home, RiseSeconds);
            yield return Wait.Seconds(RiseSeconds);
        }
    }
}
