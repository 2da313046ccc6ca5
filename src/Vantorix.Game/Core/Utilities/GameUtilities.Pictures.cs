using System.Collections;

namespace Vantorix.Game;

public partial class GameUtilities
{
    readonly Dictionary<ParticleSystem, Queue<PositionedSound>> effectQueues = [];

    /// <summary>Returns the centre of the object's sprites.</summary>
    public static Vector2 GetCenterOfObject(GameObject go)
    {
        SpriteRenderer? mainSprite =
            go.Get<SpriteRenderer>() ?? go.Transform.Find("Sprite")?.GameObject.Get<SpriteRenderer>();
        if (mainSprite != null)
            return mainSprite.Bounds.Center;
        Vector2 center = Vector2.Zero;
        foreach (SpriteRenderer part in go.GetAllInChildren<SpriteRenderer>())
            center = center == Vector2.Zero ? part.Bounds.Center : (center + part.Bounds.Center) / 2;
        return center.LengthSquared() < 1e-10f ? go.Transform.Position : center;
    }

    public static Transform[] FindChildrenWithSprite(Transform t, string str) =>
        [
            .. t
                .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(r => r.Sprite?.Name.Contains(str, StringComparison.Ordinal) == true)
                .Select(r => r.Transform),
        ];

    /// <summary>
    /// Plays one effect at several positions, one per frame. Later calls for the same effect are queued.
    /// </summary>
    public static void PlayEffectAtPositions(ParticleSystem? ps, IEnumerable<PositionedSound> positions) =>
        Instance.QueueEffects(ps, positions);

    void QueueEffects(ParticleSystem? ps, IEnumerable<PositionedSound> positions)
    {
        if (!ps.IsAlive())
            return;
        bool isNew = !effectQueues.TryGetValue(ps, out Queue<PositionedSound>? queue);
        queue ??= effectQueues[ps] = new();
        foreach (PositionedSound pair in positions)
            queue.Enqueue(pair);
        if (isNew)
            StartRoutine(PlayQueue(ps, queue));
    }

    IEnumerator PlayQueue(ParticleSystem ps, Queue<PositionedSound> queue)
    {
        while (ps.IsAlive() && queue.TryDequeue(out PositionedSound? next))
        {
            ps.Transform.Position = next.Position;
            ps.Play();
            SoundManager.Instance.PlayEffect(next.SoundName);
            yield return null;
        }
        effectQueues.Remove(ps);
    }
}
