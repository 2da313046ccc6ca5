/*
 * Sums integer amounts per id, starting an unseen id at zero and adding repeats through
 * AddSaturated.
 */
namespace Vantorix.Game;

/// <summary>Granted amounts by reward id.</summary>
public class RewardAmounts
{
    public Dictionary<int, int> AmountById = [];

    public RewardAmounts() { }

    public RewardAmounts(int id, int amount) => AmountById[id] = amount;

    public void Add(int id, int amount) => AmountById[id] = AmountById.GetValueOrDefault(id).AddSaturated(amount);
}
