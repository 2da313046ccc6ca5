/*
 * Enabling the component starts an endless routine that waits, plays the attack animation with its
 * two effects, then spawns one black hole left of x = 0 and half a second later another right of
 * it.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Opens two black holes in the lower part of the field, one on each side.</summary>
public class MiniBossBlackHoles : Component
{
    const float MaxX = 3.5f;

    public GameObject? AttackEffect1;
    public GameObject? AttackEffect2;
    public float AttackInterval = 4;
    public Animator? Animator;

    protected override void OnEnable()
    {
        if (Get<Enemy>() is { } enemy)
            MiniBossHealth.ScaleToDifficulty(enemy);
        StartRoutine(AttackRepeatedly());
    }

    IEnumerator AttackRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(AttackInterval);
            // Held fire delays the attack instead of skipping it; without an Enemy the condition
            // is true at once.
            yield return Wait.Until(() => Get<Enemy>() is not { Guns.IsFireHeld: true });
            Animator?.SetBool("isAttack", true);
            yield return Wait.Seconds(0.5f);
            SetEffectsActive(true);
            yield return Wait.Seconds(0.5f);
            OpenHole(-MaxX, 0);
            yield return Wait.Seconds(0.5f);
            OpenHole(0, MaxX);
            Animator?.SetBool("isAttack", false);
            // The call does not hold up the loop, so the effects go off during the next wait. At
            // the default interval they come on again 4.5 seconds from here.
            CallLater(() => SetEffectsActive(false), 2);
        }
    }

    static void OpenHole(float minX, float maxX)
    {
        Vector2 position = new(GameRandom.Range(minX, maxX), GameRandom.Range(-6.5f, -3));
        Pools.Spawn("Enemies/BlackHole", position);
    }

    void SetEffectsActive(bool isOn)
    {
        AttackEffect1?.SetActive(isOn);
        AttackEffect2?.SetActive(isOn);
    }
}
