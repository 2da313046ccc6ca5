using System.Collections;

namespace Vantorix.Game;

/// <summary>Summons a boss: draws lines around a ring of enemies and to its centre, where a black hole opens.</summary>
public sealed class BossSummoner : Component
{
    const float OutlineSeconds = 1;
    const float SpokesSeconds = 0.1f;
    const float OpeningSeconds = 1;
    const float HoleSeconds = 1.5f;

    /// <summary>Centre of the ring.</summary>
    public static readonly Vector2 RingCentre = new(0, 2);

    public GameObject BlackHole = null!;

    /// <summary>Runs until the hole is open.</summary>
    public IEnumerator OpenBlackHole(List<Enemy> ring)
    {
        BlackHole.SetActive(false);
        Vector2[] corners = [.. ring.Select(static enemy => enemy.Transform.Position)];
        LineRenderer outline = AddLine();
        // From corner to corner, and back to the first one.
        for (int i = 0; i <= corners.Length; i++)
        {
            outline.Points.Add(corners[i % corners.Length]);
            yield return Wait.Seconds(OutlineSeconds / corners.Length);
        }
        foreach (Vector2 corner in corners)
        {
            AddLine().Points = [corner, RingCentre];
            yield return Wait.Seconds(SpokesSeconds / corners.Length);
        }
        BlackHole.SetActive(true);
        BlackHole.Transform.LocalScale = Vector2.Zero;
        BlackHole.Transform.TweenScale(1, OpeningSeconds).Ease(Ease.OutBack);
        SoundManager.Instance.PlayEffect(Sounds.Teleport);
        BattleCamera.Instance?.ShakeContainer(seconds: OpeningSeconds, distance: 0.16f, swingsPerSecond: 16);
        GameObject.Destroy(OpeningSeconds + HoleSeconds);
        yield return Wait.Seconds(OpeningSeconds);
    }

    LineRenderer AddLine() => Templates.Create("Planets/SummonerLine", parent: Transform).Get<LineRenderer>()!;
}
