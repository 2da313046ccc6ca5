using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A new link for the snake. A ring shows where it will arrive; then it drops in, charges up and flies to the end of
/// the body. Destroying it before that keeps the snake short.
/// </summary>
public class MGSnakeCallIn : Component
{
    public Enemy enemy = null!;
    public MGSnakeNode node = null!;
    public SpriteRenderer look = null!;
    public GameObject psCallInWarning = null!;

    /// <summary>Shown one after another while the link charges up.</summary>
    public GameObject[] chargeLevels = [];
    public float callInWarningDur = 2;
    public float callInWarpDur = 0.3f;
    public float chargeTimeMult = 1.2f;
    public float mergeMoveSpeed = 10;
    public string acCallInWarp = "teleport";
    public string acChargeLevelUp = "charge";
    public string acMerge = "lock";

    internal MGSnake? snake;

    public void CallIn(MGSnake owner, Vector2 target)
    {
        snake = owner;
        StartRoutine(Arrive(target));
    }

    IEnumerator Arrive(Vector2 target)
    {
        psCallInWarning.SetActive(true);
        for (float left = callInWarningDur; left > 0; left -= Time.Delta)
        {
            psCallInWarning.Transform.Position = target;
            yield return null;
        }
        psCallInWarning.SetActive(false);
        Play(acCallInWarp, 1);
        Transform.TweenPosition(target, callInWarpDur).Ease(Ease.OutExpo);
        yield return Wait.Seconds(callInWarpDur);
        for (int i = 0; i < chargeLevels.Length; i++)
        {
            chargeLevels[i].SetActive(true);
            Play(acChargeLevelUp, 0.8f + 0.2f * i);
            yield return Wait.Seconds(chargeTimeMult);
        }
        HideCharge();
        while (snake is { } owner && !FlyTo(owner.nodes[^1].place))
            yield return null;
        if (snake == null)
            yield break;
        snake.InsertBeforeTail(node);
        node.Flash();
        Play(acMerge, 0.8f);
    }

    /// <summary>Plays a sound, but only once for links that arrive together.</summary>
    void Play(string clip, float pitch) =>
        SoundManager.Instance.PlaySoundFx(clip, 0.8f, 0.5f, pitch, SoundManager.PanOf(Transform.Position));

    /// <summary>Moves towards the target for one frame. Returns whether the link has arrived.</summary>
    bool FlyTo(Vector2 target)
    {
        Vector2 toTarget = target - Transform.Position;
        float distance = toTarget.Length();
        float step = mergeMoveSpeed * Time.Delta;
        if (distance <= step)
            return true;
        Transform.Position += toTarget / distance * step;
        Transform.Rotation = Angles.Of(toTarget) + 90;
        return false;
    }

    void HideCharge() => Array.ForEach(chargeLevels, static level => level.SetActive(false));

    protected override void OnDisable()
    {
        psCallInWarning.SetActive(false);
        HideCharge();
        snake?.RemoveFreshNode(this);
        snake = null;
    }
}
