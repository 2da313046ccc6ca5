/*
 * Searches for colliders around a point and compares them by angle or distance. Each search has
 * Physics fill the shared HitBuffer, then filters the first count entries with IsTarget and keeps
 * what it needs in a list or a single result. Buffer and comparer are static and overwritten by
 * the next search, so searches must not overlap or run on several threads. Angles come from
 * SignedAngle, measured from the reference's up direction.
 */
namespace Vantorix.Game;

public partial class GameUtilities
{
    /// <summary>
    /// Holds up to 512 hits of one search. Entries from the returned count onwards are left over
    /// from earlier searches and must not be read.
    /// </summary>
    static readonly Collider[] HitBuffer = new Collider[512];
    static readonly AngleOrder FrontFirst = new();

    /// <summary>There is only one, because a new comparison for every search would be garbage.</summary>
    sealed class AngleOrder : IComparer<Collider>
    {
        /// <summary>
        /// Has to be set before each sort, because the one instance serves all searches.
        /// </summary>
        public Transform Reference = null!;

        public int Compare(Collider? a, Collider? b) => CompareByAngle(a!, b!, Reference);
    }

    /// <summary>
    /// Returns the targets around a transform. <paramref name="prioritizeFront"/> sorts them by angle. Frequent callers
    /// such as homing bullets pass a list to reuse as <paramref name="into"/>.
    /// </summary>
    public static List<Collider> FindTargetsInCircle(
        Transform transform,
        float radius,
        int layerMask,
        bool prioritizeFront = false,
        bool inScreen = false,
        List<Collider>? ignoredTargets = null,
        List<Collider>? into = null
    )
    {
        List<Collider> targets = into ?? [];
        // Clearing comes before filtering, so the list to reuse must not be the same as
        // ignoredTargets: that would empty the exclusions too.
        targets.Clear();
        int count = Physics.FindInCircle(transform.Position, radius, HitBuffer, layerMask);
        for (int i = 0; i < count; i++)
        {
            if (IsTarget(HitBuffer[i], inScreen, ignoredTargets))
                targets.Add(HitBuffer[i]);
        }
        if (prioritizeFront)
        {
            FrontFirst.Reference = transform;
            targets.Sort(FrontFirst);
        }
        return targets;
    }

    public static Collider? FindClosestTarget(
        Vector2 center,
        float radius,
        int layerMask,
        bool inScreen = false,
        List<Collider>? ignoredTargets = null
    )
    {
        Collider? closest = null;
        // Starting at the squared radius skips hits whose own position is at that distance or
        // beyond, even if Physics reports them. With radius 5 the limit is 25; a target at
        // distance 4 lowers it to 16, and one at 4.5 (20.25) is then passed over. Null is returned
        // if nothing qualifies.
        float closestDistance = radius * radius;
        int count = Physics.FindInCircle(center, radius, HitBuffer, layerMask);
        for (int i = 0; i < count; i++)
        {
            float distance = Vector2.DistanceSquared(center, HitBuffer[i].Transform.Position);
            // The cheap comparison goes first, as IsTarget may have to look through the whole list
            // of ignored targets.
            if (distance < closestDistance && IsTarget(HitBuffer[i], inScreen, ignoredTargets))
            {
                closestDistance = distance;
                closest = HitBuffer[i];
            }
        }
        return closest;
    }

    /// <summary>Returns the targets within an angle to either side of the reference's up direction.</summary>
    public static List<Collider> FindTargetsInAngle(
        Transform reference,
        float radius,
        float angle,
        int layerMask,
        List<Collider>? ignoredTargets = null,
        List<Collider>? into = null
    )
    {
        List<Collider> targets = into ?? [];
        targets.Clear();
        int count = Physics.FindInCircle(reference.Position, radius, HitBuffer, layerMask);
        for (int i = 0; i < count; i++)
        {
            Collider hit = HitBuffer[i];
            // The angle counts to both sides, so 30 covers a sector of 60 degrees. A target
            // exactly at the reference's position has angle 0 and is included.
            if (IsTarget(hit, inScreen: false, ignoredTargets) && MathF.Abs(SignedAngle(hit, reference)) <= angle)
                targets.Add(hit);
        }
        return targets;
    }

    /// <summary>
    /// Without a list, Contains yields null, which is not true either, so nothing is ignored.
    /// </summary>
    static bool IsTarget(Collider target, bool inScreen, List<Collider>? ignored) =>
        ignored?.Contains(target) != true
        && (!inScreen || BattleManager.IsInsideScreen(target.Transform.Position, default));

    public static int CompareByAngle(Collider a, Collider b, Transform reference) =>
        SignedAngle(a, reference).CompareTo(SignedAngle(b, reference));

    /// <summary>
    /// Nearer components sort first. Squared distances give the same order without a square root.
    /// </summary>
    public static int CompareByDistance(Component a, Component b, Transform reference) =>
        Vector2
            .DistanceSquared(a.Transform.Position, reference.Position)
            .CompareTo(Vector2.DistanceSquared(b.Transform.Position, reference.Position));

    static float SignedAngle(Component target, Transform reference)
    {
        Vector2 direction = target.Transform.Position - reference.Position;
        // Two equal positions have no direction between them, so 0 is returned instead of an angle
        // of the zero vector.
        return direction == Vector2.Zero ? 0 : Angles.ShortestTurn(Angles.Of(reference.Up), Angles.Of(direction));
    }
}
