/*
 * Finds sprites and their centres, and plays particle effects at a series of positions.
 * PlayMultiFx fills a queue per effect in _multiFxDic, and one PlayQueue routine per effect
 * empties it, a position each frame. The dictionary entry doubles as the sign that such a routine
 * is running.
 */
using System.Collections;

namespace Vantorix.Game;

public partial class MGUtils
{
    readonly Dictionary<ParticleSystem, Queue<MGPair_Vector3_AudioClip>> _multiFxDic = [];

    /// <summary>Returns the centre of the object's sprites.</summary>
    public static Vector2 GetCenterOfObject(GameObject go)
    {
        SpriteRenderer? mainSprite =
            go.Get<SpriteRenderer>() ?? go.Transform.Find("Sprite")?.GameObject.Get<SpriteRenderer>();
        if (mainSprite != null)
            return mainSprite.Bounds.Center;
        Vector2 center = Vector2.Zero;
        // Each step averages the running centre with the next sprite, so later sprites weigh more:
        // x values of 2, 4 and 8 give 3, then 5.5.
        foreach (SpriteRenderer part in go.GetAllInChildren<SpriteRenderer>())
            center = center == Vector2.Zero ? part.Bounds.Center : (center + part.Bounds.Center) / 2;
        // A centre at almost zero counts as no sprite found, and the object's own position is
        // used.
        return center.LengthSquared() < 1e-10f ? go.Transform.Position : center;
    }

    public static Transform[] FindChildrenContainSpriteName(Transform t, string str) =>
        [
            .. t
                .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(r => r.Sprite?.Name.Contains(str, StringComparison.Ordinal) == true)
                .Select(r => r.Transform),
        ];

    /// <summary>
    /// Plays one effect at several positions, one per frame. Later calls for the same effect are queued.
    /// </summary>
    public static void PlayMultiFx(ParticleSystem? ps, IEnumerable<MGPair_Vector3_AudioClip> positions) =>
        instance._PlayMultiFx(ps, positions);

    void _PlayMultiFx(ParticleSystem? ps, IEnumerable<MGPair_Vector3_AudioClip> positions)
    {
        if (!ps.IsAlive())
            return;
        bool isNew = !_multiFxDic.TryGetValue(ps, out Queue<MGPair_Vector3_AudioClip>? queue);
        queue ??= _multiFxDic[ps] = new();
        foreach (MGPair_Vector3_AudioClip pair in positions)
            queue.Enqueue(pair);
        // A second routine on the same queue would move the effect twice per frame.
        if (isNew)
            StartRoutine(PlayQueue(ps, queue));
    }

    IEnumerator PlayQueue(ParticleSystem ps, Queue<MGPair_Vector3_AudioClip> queue)
    {
        while (ps.IsAlive() && queue.TryDequeue(out MGPair_Vector3_AudioClip? next))
        {
            ps.Transform.Position = next.position;
            ps.Play();
            SoundManager.Instance.PlaySoundFx(next.audio);
            yield return null;
        }
        // Removing the entry lets the next call start a new routine; positions left after the
        // effect has died are dropped.
        _multiFxDic.Remove(ps);
    }
}
