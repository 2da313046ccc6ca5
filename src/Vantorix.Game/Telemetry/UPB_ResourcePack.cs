/*
 * Keeps one running integer sum per id in pack, where Add treats a missing id as zero.
 */
namespace Vantorix.Game;

/// <summary>Granted amounts by reward id.</summary>
public class UPB_ResourcePack
{
    public Dictionary<int, int> pack = [];

    public UPB_ResourcePack() { }

    public UPB_ResourcePack(int id, int amount) => pack[id] = amount;

    public void Add(int id, int amount) => pack[id] = pack.GetValueOrDefault(id).AddSaturated(amount);
}
