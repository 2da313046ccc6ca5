namespace Vantorix.Game;

/// <summary>A tree of anything.</summary>
public sealed class Node<T>(T data)
{
    List<Node<T>>? children;

    public T Data { get; set; } = data;
    public Node<T>? Parent { get; private set; }
    public IReadOnlyList<Node<T>>? Children => children;

    public void InsertChildNode(Node<T> node)
    {
        node.Parent = this;
        (children ??= []).Add(node);
    }

    public void RemoveChildNode(Node<T> node) => children?.Remove(node);

    public void ClearChildNodes() => children?.Clear();

    /// <summary>This node first, then each child with all below it.</summary>
    public void Traverse(Action<Node<T>> action)
    {
        action(this);
        foreach (Node<T> child in children ?? [])
            child.Traverse(action);
    }

    /// <summary>While the action runs, <paramref name="level"/> tells how deep the node lies.</summary>
    public void Traverse(Action<Node<T>> action, ref int level)
    {
        action(this);
        level++;
        foreach (Node<T> child in children ?? [])
            child.Traverse(action, ref level);
        level--;
    }
}
