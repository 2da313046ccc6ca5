using System.Globalization;

namespace Vantorix.Game;

/// <summary>The nodes of the tech tree, from the bottom up. They are defined in data/Tables/Tech.txt.</summary>
static class TechTree
{
    public const int StepsPerNode = 3;

    const string File = "Tables/Tech";

    /// <summary>In so many nodes of each tech, the first ones, a step costs only one core.</summary>
    const int OneCoreNodes = 2;

    /// <summary>A node of the tree.</summary>
    /// <param name="Id">The index of the node.</param>
    /// <param name="IndexInTech">The index among the nodes that have the same tech.</param>
    /// <param name="Row">The row, counted from 0 at the bottom.</param>
    /// <param name="Needs">The nodes that must be finished first.</param>
    public sealed record Node(int Id, TechId Tech, int IndexInTech, int Row, int[] Needs)
    {
        /// <summary>The cores that each step costs.</summary>
        public int Cost => IndexInTech < OneCoreNodes ? 1 : 2;
    }

    /// <summary>A tech: its icon, and what each step adds to its strength.</summary>
    public sealed record TechInfo(string Picture, float Gain);

    static readonly Dictionary<TechId, TechInfo> Techs = [];
    static readonly List<Node> NodeList = [];

    static TechTree() => DataTable.Read(File, ReadLine);

    public static IReadOnlyList<Node> Nodes => NodeList;

    public static TechInfo GetTechInfo(TechId tech) => Techs[tech];

    /// <summary>Reads a line, which begins with "tech" for a tech, or with "row" for a row of nodes.</summary>
    static void ReadLine(string[] words)
    {
        if (words[0] == "tech")
        {
            float gain = float.Parse(words[3], CultureInfo.InvariantCulture);
            Techs[Enum.Parse<TechId>(words[1])] = new TechInfo("icons/" + words[2], gain);
            return;
        }
        int row = NodeList.Count == 0 ? 0 : NodeList[^1].Row + 1;
        foreach (string node in words.Skip(1))
            ReadNode(node, row);
    }

    /// <summary>Reads a node such as "REFLECTION:3,4", which needs nodes 3 and 4.</summary>
    static void ReadNode(string text, int row)
    {
        string[] parts = text.Split(':');
        TechId tech = Enum.Parse<TechId>(parts[0]);
        int indexInTech = NodeList.Count(other => other.Tech == tech);
        int[] needs = [];
        if (parts.Length > 1)
            needs = [.. parts[1].Split(',').Select(static id => int.Parse(id, CultureInfo.InvariantCulture))];
        NodeList.Add(new Node(NodeList.Count, tech, indexInTech, row, needs));
    }

    /// <summary>Returns the mistakes in the table, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        if (NodeList.Count != GameNumbers.TechNodeCount || Techs.Count != GameNumbers.TechCount)
            yield return $"data/{File}.txt: {NodeList.Count} nodes and {Techs.Count} techs instead of {GameNumbers.TechNodeCount} and {GameNumbers.TechCount}";
        foreach (Node node in NodeList)
        {
            if (node.Needs.Any(required => required >= node.Id || NodeList[required].Row != node.Row - 1))
                yield return $"data/{File}.txt: node {node.Id} requires a node that is not in the row below it";
        }
        foreach ((TechId tech, TechInfo info) in Techs)
        {
            if (!Sprite.Exists(info.Picture))
                yield return $"data/{File}.txt: {tech} needs the sprite \"{info.Picture}\", which does not exist";
        }
    }
}
