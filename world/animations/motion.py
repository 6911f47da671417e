def assets(render):
    return []
