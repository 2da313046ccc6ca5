using System.Collections;

namespace Vantorix.Game;

/// <summary>Spits out volleys of small mouths, which are destroyed together with it.</summary>
public sealed class MouthEnemy : Component
{
    const float VolleyDelay = 3;
    const float OpeningSeconds = 1;

    /// <summary>Number of the <see cref="MouthKind"/> of the small mouths.</summary>
    public int SmallMouthKind = 1;
    public Transform SpitPoint = null!;

    public int MouthsPerVolley = 2;

    /// <summary>Number of small mouths that it spits in its life.</summary>
    public int MaxMouths = 6;

    /// <summary>Number of volleys that it spits in its life.</summary>
    public int VolleyCount;
    public int VolleysDone;

    public Animator? Animator;
    public List<SmallMouth> SmallMouths = [];

    protected override void OnEnable()
    {
        SmallMouths = [];
        VolleyCount = MouthsPerVolley == 0 ? 0 : MaxMouths / MouthsPerVolley;
        VolleysDone = 0;
        StartRoutine(SpitAll());
    }

    IEnumerator SpitAll()
    {
        do
        {
            yield return Wait.Seconds(VolleyDelay);
            Animator?.SetTrigger("isAttack");
            yield return Wait.Seconds(OpeningSeconds);
            for (int i = 0; i < MouthsPerVolley; i++)
                SpitMouth();
            VolleysDone++;
        } while (VolleysDone < VolleyCount);
    }

    public void SpitMouth()
    {
        string template = SmallMouthKind == 1 ? "Enemies/SmallMouth" : "Enemies/SmallMouth" + SmallMouthKind;
        SmallMouths.Add(Pools.Spawn<SmallMouth>(template, SpitPoint.Position));
    }

    protected override void OnDisable() => SmallMouths.ForEach(static mouth => mouth.DespawnWithEffect());
}
