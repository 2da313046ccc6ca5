using System.Collections;

namespace Vantorix.Game;

/// <summary>The spawner of a rock wave. It ends when the rocks are gone, or six seconds of play after the last one came.</summary>
public sealed class SpawnRock : BaseSpawner
{
    const float LongestTail = 6;

    public string nameData = "";
    public Vector2 posSpawn = new(0, 7.2f);

    WaveData data = new();
    int count;
    bool startCheckEnd;
    float checkt, sec;

    protected override void Start()
    {
        data = WaveTemplates.Load(nameData);
        GameObject.SetActive(false);
    }

    public override void StartSpawn()
    {
        count = data.Rocks.Count;
        if (count == 0)
        {
            Log.Error($"The rock wave \"{nameData}\" holds no rock");
            GameObject.Destroy();
        }
        foreach (StoneObject rock in data.Rocks)
            StartRoutine(Spawn(rock));
    }

    IEnumerator Spawn(StoneObject rock)
    {
        checkt = 0;
        while (GameManager.state == GameManager.State.GameOver)
            yield return null;
        yield return Wait.Seconds(rock.delayTime);
        if (GameManager.state == GameManager.State.GameOver)
        {
            while (GameManager.state == GameManager.State.GameOver)
                yield return null;
            yield return Wait.Seconds(Math.Max(0, rock.delayTime - (checkt - GameManager.timeGameOver - 2)));
        }
        Vector2 along = Angles.Direction(Transform.Rotation);
        GameObject thing = Pools.Spawn(ItemManager.isSpecialMode ? "StoneSpecial" : "Rock", posSpawn + along * rock.x, Transform.Rotation);
        thing.Get<Stone>()?.SetInfo(rock.type, rock.hp, rock.speed, rock.isDrop, rock.percentDrop, rock.point, rock.isIron, rock.isExplose);
        if (--count > 0)
            yield break;
        startCheckEnd = true;
        InvokeRepeating(nameof(CheckDestroy), 3, 0.5f);
    }

    void CheckDestroy()
    {
        if (GameManager.state == GameManager.State.Playing && GameManager.aliveStones.Count == 0)
            GameObject.Destroy();
    }

    protected override void Update()
    {
        checkt += Time.Delta;
        if (!startCheckEnd || GameManager.state != GameManager.State.Playing)
            return;
        sec += Time.Delta;
        if (sec < LongestTail)
            return;
        startCheckEnd = false;
        GameObject.Destroy();
    }
}
