using System.Collections;

namespace Vantorix.Game;

// Replaces lost links of the snake with new ones during its first phase.
public partial class MGSnake
{
    public string callInTemplate = "Bosses/Common/SnakeLink";
    public int maxNodeCount = 8;
    public int[] callInCount = [1, 3];
    public float[] callInGap = [15, 20];
    public string acCallInWarning = "warning";

    /// <summary>Health of a new link, as a fraction of the boss's.</summary>
    public float callInShare = 0.02f;

    /// <summary>New links, both those on their way and those that have joined.</summary>
    public readonly List<MGSnakeCallIn> freshNodes = [];

    IEnumerator CallInLoop()
    {
        while (true)
        {
            yield return Wait.Seconds(callInGap.GetRandomWithin());
            // Behind the game-over screen no links are called, and no warning is heard.
            if (GameManager.state == GameManager.State.GameOver)
                continue;
            // Head and tail are never replaced.
            int lost = maxNodeCount - 2 - BodyNodes.Count - freshNodes.Count(link => !nodes.Contains(link.node));
            if (lost > 0 && IsInFirstPhase)
                SoundManager.Instance.PlaySoundFx(acCallInWarning);
            int count = Math.Min(lost, Rng.Range(callInCount[0], callInCount[1] + 1));
            for (int i = 0; i < count && IsInFirstPhase; i++)
            {
                CallIn();
                yield return Wait.Seconds(0.2f);
            }
        }
    }

    bool IsInFirstPhase => GetInParent<MGBossController>() is { currentPhase: 0, isPlayingDieAnim: false };

    public void CallIn()
    {
        float x = Rng.Range(-0.8f, 0.8f) * GameManager.screenHalfWidth;
        float y = Rng.Range(0f, 0.6f) * GameManager.screenHalfHeight;
        Vector2 outside = new(x, GameManager.screenHalfHeight + 2);
        MGSnakeCallIn link = Pools.Spawn<MGSnakeCallIn>(callInTemplate, outside, 0);
        link.enemy.SetHp(GetInParent<MGBossController>()?.HelperHealth(callInShare) ?? link.enemy.maxHp);
        if (BodyNodes.FirstOrDefault()?.GetInChildren<SpriteRenderer>() is { } bodyRenderer)
            link.look.Sprite = bodyRenderer.Sprite;
        freshNodes.Add(link);
        link.CallIn(this, new Vector2(x, y));
    }

    /// <summary>Inserts a link in front of the tail.</summary>
    internal void InsertBeforeTail(MGSnakeNode node)
    {
        node.place = node.Transform.Position;
        node.turn = node.Transform.Rotation;
        nodes.Insert(nodes.Count - 1, node);
    }

    internal void RemoveFreshNode(MGSnakeCallIn link)
    {
        freshNodes.Remove(link);
        nodes.Remove(link.node);
        splitNodes.Remove(link.node);
    }

    void KillFreshNodes()
    {
        foreach (MGSnakeCallIn link in freshNodes.ToArray())
        {
            if (link.IsAlive() && link.GameObject.Active)
                link.enemy.Kill();
        }
        freshNodes.Clear();
    }
}
