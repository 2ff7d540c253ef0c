using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a badge looks like; <see cref="RankBadge{T}"/> says what it shows.</summary>
public abstract class RankBadgeBase : Component
{
    public Rect RectTransform => Get<Rect>()!;
}

/// <summary>Makes its emblem from a template that all badges of a kind share, and fills itself with it.</summary>
public abstract class RankBadge<T> : Component where T : RankBadgeBase
{
    public T BaseBadgeTemplate = null!;

    public T BaseBadge { get; private set; } = null!;

    public Rect RectTransform => Get<Rect>()!;

    protected override void OnCreate()
    {
        BaseBadge = SceneObject.Instantiate(BaseBadgeTemplate, Transform);
        BaseBadge.RectTransform.Fill();
    }
}
