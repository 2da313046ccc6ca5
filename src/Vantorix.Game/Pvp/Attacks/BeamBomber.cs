using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Follows the ship from above, stops while a warning line is shown, and then fires a beam straight down.
/// </summary>
public sealed class BeamBomber : Component
{
    const float FollowSpeed = 5;
    const float FollowSeconds = 1;
    const float WarningSeconds = 0.6f;
    const float BeamSeconds = 0.7f;

    public GameObject warning = null!;
    public GameObject beam = null!;
    public int beams = 3;

    bool follows;

    protected override void OnEnable()
    {
        warning.SetActive(false);
        beam.SetActive(false);
        StartRoutine(Fight());
    }

    IEnumerator Fight()
    {
        for (int left = beams; left > 0; left--)
        {
            follows = true;
            yield return Wait.Seconds(FollowSeconds);
            follows = false;
            warning.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            warning.SetActive(false);
            beam.SetActive(true);
            yield return Wait.Seconds(BeamSeconds);
            beam.SetActive(false);
        }
        Transform.TweenY(Transform.Position.Y + 4, 0.8f).OnComplete(() => PoolUtils.Despawn(Transform));
    }

    protected override void Update()
    {
        if (follows && TheShip.Transform is { } ship)
            Transform.Position += new Vector2(
                (ship.Position.X - Transform.Position.X) * Math.Min(1, Time.Delta * FollowSpeed),
                0
            );
    }
}
