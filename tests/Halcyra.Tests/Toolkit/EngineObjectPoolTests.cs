/*
 * Checks the pools for scene objects, components and sounds, from handing out an item to its
 * return, also when its scene, parent or template vanishes meanwhile. Most tests build a pool from
 * the shared template and profile, take items with GetNext or GetNextComponent and let frames go
 * by with Pass. Count is the number of items in use, Capacity the number the pool holds in all.
 * PoolingManager.Instance finds shared pools by template or number. The waits of just over a
 * second give a pool time to notice items whose use ended without a word to it.
 */
using Halcyra.Devices;
using System.Numerics;
using Runtime.Sound;

namespace Tests.Toolkit;

public class EngineObjectPoolTests : CoreTest
{
    readonly SceneObject template = new("Spark");
    /// <summary>
    /// Two items to begin with, and leave to grow: a third GetNext raises Capacity to 3. With false
    /// the pool stays at its size.
    /// </summary>
    readonly PoolingProfile profile = new(2, true);

    /// <summary>
    /// Loading takes effect in a later frame, hence the Pass.
    /// </summary>
    static void ChangeScene(string content = "<Object />")
    {
        Mount(("Assets/Levels/Yard.xml", content));
        Scenes.Load("Yard");
        Pass(0.04);
    }

    [Fact]
    public void Shared_pools_are_found_by_their_template()
    {
        var shared = new SceneObjectPool(profile, null, template);
        // An isolated pool with the same template, made later, must not take the shared one's
        // place in the lookup.
        _ = new SceneObjectPool(new() { SharingMethod = PoolSharingMethod.Isolated }, null, template);
        Assert.True(PoolingManager.Instance.TryGetPool(template, out SceneObjectPool? found));
        Assert.Same(shared, found);
        // The kind of pool counts as well as the template.
        Assert.False(PoolingManager.Instance.TryGetPool(template, out AudioSourcePool? _));
    }

    /// <summary>
    /// It stores its own handle, which lets ComponentPool take it directly, where Witness below
    /// needs WrappedComponentPool.
    /// </summary>
    sealed class Balloon : Component, IPoolableComponent<Balloon>
    {
        public PoolHandle<Balloon>? PoolHandle { get; set; }
        public void OnEnablePooled() { }
        public void OnDisablePooled() { }
    }

    [Fact]
    public void Components_that_know_of_pools_need_no_wrapper()
    {
        var balloon = template.Add<Balloon>();
        var pool = new ComponentPool<Balloon>(profile, null, balloon);
        Assert.True(PoolingManager.Instance.TryGetPool(balloon, out ComponentPool<Balloon>? found));
        Assert.Same(pool, found);
        // The profile makes two items and one is taken, so exactly one handle is free. A free
        // handle is one whose IsDisposed is true, and its object is switched off.
        var (used, unused) = (pool.GetNextComponent(), pool.Handles.Single(handle => handle.IsDisposed).Item);
        Assert.Equal((true, false), (used.Object.IsActive, unused.Object.IsActive));
        pool.DisposeItem(used);
        Assert.False(used.Object.IsActive);
    }

    [Fact]
    public void Without_a_template_a_pool_makes_one()
    {
        var pool = new WrappedComponentPool<Witness>(profile, null);
        var witness = pool.GetNextComponent();
        // With no template given, both the item and the parent it hangs under are named after the
        // component's type.
        Assert.Equal((nameof(Witness), nameof(Witness)), (witness.Object.Name, witness.Transform.Parent!.Name));
        pool.DisposeItem(witness);
        Assert.Equal(0, pool.Count);
    }

    [Fact]
    public void A_removed_pool_takes_its_items_along()
    {
        var pool = new SceneObjectPool(7, profile, null, template);
        var removed = new List<IPool>();
        PoolingManager.Instance.OnPoolRemoved += removed.Add;
        var handle = pool.GetNext();
        PoolingManager.Instance.RemovePool(7);
        Assert.Equal([pool], removed);
        // Removing the pool frees the handle and sends its object away. The object is only leaving
        // at this point, as no frame has passed.
        Assert.Equal((true, true, 0), (handle.IsDisposed, handle.Item.Object.IsLeaving, pool.Capacity));
        Assert.False(PoolingManager.Instance.TryGetPool(7, out SceneObjectPool? _));
    }

    [Fact]
    public void What_switches_itself_off_comes_back()
    {
        var pool = new SceneObjectPool(profile, null, template);
        var (used, done, destroyed) = (pool.GetNext(), pool.GetNext(), pool.GetNext());
        Assert.True(used.Item.Object.IsActiveInTree);
        // Neither of these two goes through its handle, so the pool has to find out by itself.
        // Both stop counting as used, while the capacity stays at 3.
        done.Item.Object.IsActive = false;
        destroyed.Item.Object.Destroy();
        Pass(1.1);
        Assert.Equal((1, 3), (pool.Count, pool.Capacity));
        Assert.Equal((false, true), (used.IsDisposed, done.IsDisposed));
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_source_is_free_once_its_sound_has_ended()
    {
        var pool = new AudioSourcePool(profile, null);
        var source = pool.GetNextComponent();
        // 4410 samples at 44100 a second last 0.1 seconds: still playing after 0.06, long over
        // after another 1.2.
        source.PlayOnce(new SoundClip(new Samples(new short[4410], 1, 44100)));
        Pass(0.06);
        Assert.Equal(1, pool.Count);
        Pass(1.2);
        Assert.Equal(0, pool.Count);
    }

    [Fact]
    public void Who_loses_a_source_may_take_the_next_and_play_later()
    {
        var pool = new AudioSourcePool(new(1, false), null);
        int taken = 0;
        void Take()
        {
            taken++;
            // The one source never plays, so the pool takes it back, and the handler takes it
            // again at once, from inside the disposal. The pool must not reclaim it again in the
            // same pass, or this would never end. In 1.1 seconds that allows one or two returns
            // besides the first take.
            pool.GetNext().OnDisposed += _ => Take();
        }
        Take();
        Pass(1.1);
        Assert.InRange(taken, 2, 3);
    }

    [Fact]
    public void A_scene_takes_its_pools_along()
    {
        var scenePool = new SceneObjectPool(profile, null, template);
        var lastingPool = new SceneObjectPool(new(2, true) { PersistThroughSceneChanges = true }, null, new SceneObject("Ember"));
        var (ofScene, lasting) = (scenePool.GetNext(), lastingPool.GetNext());
        ChangeScene();
        Assert.Equal((true, false), (scenePool.IsDisposed, lastingPool.IsDisposed));
        // Items in use are given back on a scene change even when their pool lives on. The lasting
        // pool keeps its two objects, and merely has none in use.
        Assert.Equal((true, true), (ofScene.IsDisposed, lasting.IsDisposed));
        Assert.Equal((0, 2), (lastingPool.Count, lastingPool.Capacity));
        Assert.True(lasting.Item.Object.Exists());
        Assert.Empty(Complaints);
    }

    /// <summary>Both scenes look for the manager in the frame of the change: the old one's last object and the new one's first.</summary>
    [Fact]
    public void A_pool_that_the_new_scene_makes_at_once_stays()
    {
        SceneObjectPool? pool = null;
        SceneObject.Create("old").Add<Witness>();
        Witness.Do = (what, _) =>
        {
            // The manager must still be there for the old scene's last object, and a pool
            // registered while the new scene is being created must not go down with the old one's
            // pools.
            if (what == "old.removed") Assert.True(PoolingManager.Instance.Exists());
            if (what == "new.create") pool = new(profile, null, template);
        };
        ChangeScene("""<Object> <Object name="new"><Witness /></Object> </Object>""");
        Assert.False(pool!.IsDisposed);
        Assert.True(PoolingManager.Instance.TryGetPool(template, out pool));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.02)]
    public void A_pool_outlives_the_parent_of_its_items(double later)
    {
        var parent = SceneObject.Create("list");
        var pool = new SceneObjectPool(profile, parent.Transform, template);
        pool.GetNext();
        // The item hangs under the parent and is destroyed with it. With no time passed it may
        // still seem to exist, so GetNext must not hand out one that is about to go; the later
        // Pass would reveal it.
        parent.Destroy();
        Pass(later);
        var item = pool.GetNext().Item;
        Pass(0.02);
        Assert.True(item.Object.Exists());
    }

    [Fact]
    public void A_full_pool_replaces_what_somebody_destroyed()
    {
        var pool = new SceneObjectPool(new(1, false), null, template);
        // The only item is destroyed without being given back, and the pool may not grow. It has
        // to fill the same slot with a new object.
        pool.GetNext().Item.Object.Destroy();
        Pass(0.02);
        Assert.True(pool.GetNext().Item.Object.Exists());
        Assert.Equal(1, pool.Capacity);
    }

    [Fact]
    public void A_pool_ends_with_its_template()
    {
        // This template is itself an object in the running scene, so it can be destroyed under the
        // pool.
        var live = SceneObject.Create("live");
        var pool = new SceneObjectPool(profile, null, live);
        live.Destroy();
        Pass(0.04);
        Assert.True(pool.IsDisposed);
    }

    /// <summary>
    /// The fields are filled in before Instantiate, so that the copy has its template, profile and
    /// delay from the start.
    /// </summary>
    PooledSceneObjectPlaceHolder Place(float delay = 0, bool parentInstance = false)
    {
        var place = new SceneObject("place");
        var holder = place.Add<PooledSceneObjectPlaceHolder>();
        (holder.Template, holder.PoolingProfile) = (template, DataAsset.Create<PoolingProfileAsset>(asset => asset.Profile = profile));
        (holder.Delay, holder.ParentInstance) = (delay, parentInstance);
        return SceneObject.Instantiate(holder);
    }

    /// <summary>
    /// The tests never make this pool themselves; the place holder does, so it is looked up by the
    /// template.
    /// </summary>
    SceneObjectPool PoolOfTemplate => PoolingManager.Instance.TryGetPool(template, out SceneObjectPool? pool) ? pool : throw new InvalidOperationException();

    [Fact]
    public void A_place_holder_takes_its_copy_along_after_a_delay()
    {
        var holder = Place(delay: 0.5f);
        // 0.48 seconds stay just below the delay of 0.5, and 0.06 more go past it.
        Pass(0.48);
        Assert.False(holder.IsPlaying);
        Pass(0.06);
        // The copy follows the holder's position in the next frame, and Stop gives it back at
        // once.
        holder.Transform.Position = new Vector3(3, 0, 0);
        Pass(0.02);
        Assert.Equal(new Vector3(3, 0, 0), PoolOfTemplate.ActiveHandles[0].Item.Object.Transform.Position);
        holder.Stop();
        Assert.Equal((false, 0), (holder.IsPlaying, PoolOfTemplate.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_destroyed_place_holder_leaves_the_pool_whole(bool parentInstance)
    {
        // The holder goes before a single frame has passed, with its copy beneath it or apart.
        // Afterwards nothing may count as used, and the next two items must be living objects.
        Place(parentInstance: parentInstance).Object.Destroy();
        Pass(1.1);
        Assert.Equal(0, PoolOfTemplate.Count);
        Assert.All([PoolOfTemplate.GetNext(), PoolOfTemplate.GetNext()], handle => Assert.True(handle.Item.Object.Exists()));
    }
}
