/*
 * Repeats a round of following, warning and firing BeamCount times after being enabled, then rises
 * and goes back to the pool. The routine only switches phases, while Update does the sideways
 * movement as long as isFollowing is set.
 */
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

    public GameObject Warning = null!;
    public GameObject Beam = null!;
    public int BeamCount = 3;

    bool isFollowing;

    protected override void OnEnable()
    {
        Warning.SetActive(false);
        Beam.SetActive(false);
        StartRoutine(Fight());
    }

    IEnumerator Fight()
    {
        for (int left = BeamCount; left > 0; left--)
        {
            isFollowing = true;
            yield return Wait.Seconds(FollowSeconds);
            // Standing still from here keeps the beam on the line that the warning showed, which
            // leaves 0.6 seconds to get out.
            isFollowing = false;
            Warning.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            Warning.SetActive(false);
            Beam.SetActive(true);
            yield return Wait.Seconds(BeamSeconds);
            Beam.SetActive(false);
        }
        Transform.TweenY(Transform.Position.Y + 4, 0.8f).OnComplete(() => BattlePool.Despawn(Transform));
    }

    protected override void Update()
    {
        // Closes a share of the gap per frame: at 0.02 seconds, a tenth of it. The cap of 1
        // prevents overshooting after a long frame.
        if (isFollowing && TheShip.Transform is { } ship)
            Transform.Position += new Vector2(
                (ship.Position.X - Transform.Position.X) * Math.Min(1, Time.Delta * FollowSpeed),
                0
            );
    }
}
