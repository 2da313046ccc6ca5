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
        StartRoutine(StrikeRepeatedly());
    }

    void ShowWarningAndBolts(bool isWarning, bool isStriking)
    {
        for (int i = 0; i < Circles.Length; i++)
        {
            Circles[i].GameObject.SetActive(isWarning);
            Bolts[i].Enabled = isStriking;
        }
    }

    IEnumerator StrikeRepeatedly()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            PlaceCircles();
            ShowWarningAndBolts(isWarning: true, isStriking: false);
            SoundManager.Instance.PlayEffect("warning");
            yield return Wait.Seconds(WarningSeconds);
            yield return StrikeCircles();
            ShowWarningAndBolts(isWarning: false, isStriking: false);
        }
    }

    /// <summary>A single circle is centred on the ship. Two circles lie on opposite sides of it.</summary>
    void PlaceCircles()
    {
        Vector2 ship = TheShip.Transform?.Position ?? Vector2.Zero;
        Vector2 offset = Vector2.Zero;
        if (Circles.Length > 1)
            offset = MaxOffset * Angles.ToDirection(GameRandom.Range(0, 360)) * GameRandom.Fraction;
        for (int i = 0; i < Circles.Length; i++)
            Circles[i].Position = i == 0 ? ship + offset : ship - offset;
    }

    /// <summary>Lets lightning strike the circles. For a moment, it destroys a ship that is inside.</summary>
    IEnumerator StrikeCircles()
    {
        for (int i = 0; i < Circles.Length; i++)
            Bolts[i].SetPoints(Transform.Position, Circles[i].Position);
        ShowWarningAndBolts(isWarning: true, isStriking: true);
        SoundManager.Instance.PlayEffect(StrikeSound, side: SoundManager.GetSide(Circles[0].Position));
        for (float secondsLeft = StrikeSeconds; secondsLeft > 0; secondsLeft -= Time.Delta)
        {
            // The circles do not move, so their paths have almost no length.
            foreach (Transform circle in Circles)
                DeadlyPath.KillShip(circle.Position, Radius, direction: Vector2.UnitY, distance: 0.01f);
            yield return null;
        }
    }
}
