/*
 * Plays the summoning as a coroutine whose waits pace the outline, the spokes and the hole. Open
 * schedules the destruction of its own object, so an instance serves one summoning. HeroBosses
 * puts its bosses at Place, so that they grow out of the hole.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Summons a boss: draws lines around a ring of enemies and to its centre, where a black hole opens.</summary>
public sealed class Kuchiyose : Component
{
    const float OutlineTime = 1;
    const float SpokeTime = 0.1f;
    const float OpeningTime = 1;
    const float HoleSeconds = 1.5f;

    /// <summary>Centre of the ring.</summary>
    public static readonly Vector2 Place = new(0, 2);

    public GameObject hole = null!;

    /// <summary>Runs until the hole is open.</summary>
    public IEnumerator Open(List<Enemy> ring)
    {
        hole.SetActive(false);
        // Positions are read once, so the lines stay put if enemies move. The ring must not be
        // empty.
        Vector2[] corners = [.. ring.Select(static enemy => enemy.Transform.Position)];
        LineRenderer outline = Line();
        for (int i = 0; i <= corners.Length; i++)
        {
            // With 4 corners, the last step (i = 4) takes 5 points, which closes the outline.
            outline.Points = [.. corners.Append(corners[0]).Take(i + 1)];
            yield return Wait.Seconds(OutlineTime / corners.Length);
        }
        foreach (Vector2 corner in corners)
        {
            Line().Points = [corner, Place];
            yield return Wait.Seconds(SpokeTime / corners.Length);
        }
        hole.SetActive(true);
        hole.Transform.LocalScale = Vector2.Zero;
        hole.Transform.TweenScale(1, OpeningTime).Ease(Ease.OutBack);
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_TELEPORT);
        CameraFollow.Instance?.ShakeContainer(OpeningTime, 0.16f, 16, 90, false, true);
        // Delayed to 2.5 seconds, 1.5 after this routine ends; the lines are children and go too.
        GameObject.Destroy(OpeningTime + HoleSeconds);
        yield return Wait.Seconds(OpeningTime);
    }

    LineRenderer Line() => Templates.Create("Planets/SummonerLine", parent: Transform).Get<LineRenderer>()!;
}
